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
    void SeeAllCeremonies() {
        const auto queue = Ask(GetCeremonyQueueRequest{}).ceremonyQueue;
        for (int round = 0; Wait(0.4), queue->IsOccupied(); ++round) {
            if (round == 50) throw StateError(queue->PrintQueueStatus());
            const auto ceremony = queue->ActiveCeremony();
            if (const auto* levelUp = dynamic_cast<CityLevelUpCeremony*>(ceremony.get()))
                Broadcast(CityLevelUpViewExit{.cityLevel = levelUp->cityLevel});
            else if (ceremony)
                ceremony->CompleteCeremony();
        }
    }

    void Buy(const char* lot) {
        const auto player = Ask(PlayerProxyRequest{}).playerProxy;
        Ask(PurchasePropertyRequest{.cardEntity = Card(lot), .playerProxy = player});
        Step(5);
        Broadcast(PropertyWasPurchased{.uniqueId = UniqueId(lot)});
        ProgressionTest::Act<Tags::AcquireProperty>(lot);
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
