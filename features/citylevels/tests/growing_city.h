#pragma once

#include "messages/ceremonies.h"
#include "messages/world.h"
#include "screens/ceremonies/city_level_up_ceremony.h"
#include "simulation/testing/progression.h"
#include "world/city/tests/city_game.h"

namespace Velmora {

// The game, played through the model. The test takes the part of the ceremonies' views.
class GrowingCity : public CityGame {
public:
    using CityGame::CityGame;

    // Ends those that their views leave open, until the queue stays empty.
    void SeeAllCeremonies() { Play("- finish ceremonies:"); }

    void Buy(const char* lot) {
        const auto player = Ask(PlayerProxyRequest{}).playerProxy;
        Ask(PurchasePropertyRequest{.cardEntity = Card(lot), .playerProxy = player});
        Step(5);
        // The first lot's ceremony is silent, so its wealth would only count with the next building.
        if (UniqueId(lot) == UniqueId(Home)) ProgressionTest::Act<Tags::AcquireProperty>(lot);
        SeeAllCeremonies();
    }
    void Gift(const char* card) {
        Send(GiftCardsToInventory{.cards = {UniqueId(card)}});
        Step(5);
    }
    std::uint64_t HeldCoins() { return ProgressionTest::Money(*this, CurrencyType::SoftCurrency); }
    std::uint64_t HeldGems() { return ProgressionTest::Money(*this, CurrencyType::HardCurrency); }
};

}  // namespace Velmora
