/*
 * Puts a running game behind short calls for tests of money and cards. Changes go out as requests
 * through Ask, so the game's own services answer them, while balances are read straight from the
 * current player's wallet and cards from the inventory service. Reading a balance needs a current
 * player.
 */
#pragma once

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/player/player_service.h"

namespace Velmora {

// The whole game, with short ways to the player's money and cards.
class EconomyGame : public PlayedGame {
public:
    using PlayedGame::PlayedGame;

    // Returns the failures.
    std::vector<Reward> Give(const std::vector<Reward>& rewards, std::string_view source = "Test") {
        return Ask(RewardContainerOf<StoreAvailableRewardRequest>(UniqueId(source), rewards)).failures;
    }
    // Sets the held amount and leaves hidden coins hidden, so Coins() shows less than this while
    // some are hidden.
    void SetCoins(std::uint64_t amount) {
        Ask(TransactionRequest{.transaction = {TransactionTypes::Set, amount, CurrencyType::SoftCurrency}});
    }
    std::uint64_t Amount(CurrencyType::Enum type) const {
        return PlayerService::Instance()->CurrentPlayer()->WalletLocked().GetCurrencyAmount(type);
    }
    std::uint64_t Coins() const { return Amount(CurrencyType::SoftCurrency); }
    std::uint64_t Gems() const { return Amount(CurrencyType::HardCurrency); }
    std::shared_ptr<IPlayerProxy> Proxy() { return Ask(PlayerProxyRequest{}).playerProxy; }

    GameEntityPtr Entity(const UniqueId& id) const { return CardInventoryService::Instance()->FindCard(id); }
    CardModule& Card(const UniqueId& id) const {
        if (!Entity(id)) throw KeyError("No inventory holds " + id.RawValue());
        return Entity(id)->Require<CardModule>();
    }
    // An unknown id ends in the KeyError from Card, so no request with a null card leaves here.
    PurchasePropertyRequest PurchaseOf(const UniqueId& id) {
        return {.cardEntity = Entity(id),
                .playerProxy = Proxy(),
                .cardAmount = Card(id).CardPurchaseRequirement()};
    }
};

}  // namespace Velmora
