/*
 * Gives the board's tests a running game with shortcuts to read money and card copies and to move
 * the clock close to midnight.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "core/testing/spy.h"
#include "core/time/time_service.h"
#include "engine/testing/expect_log.h"
#include "messages/cards.h"
#include "messages/currency.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// The whole game, with short ways to what the squares change.
class BoardGame : public PlayedGame {
public:
    using PlayedGame::PlayedGame;

    template <class T>
    T& Find() {
        // The object must exist in the world, as the result is dereferenced unchecked.
        return *GetWorld().FindFirst<T>();
    }
    std::uint64_t Money(CurrencyType::Enum type) {
        return Ask(PlayerProxyRequest{}).playerProxy->WalletLocked().GetCurrencyAmount(type);
    }
    // The card must be in the inventory: with an empty answer at(0) throws.
    int Copies(const UniqueId& card) {
        return Ask(EntityInInventoryRequest{.uniqueIds = {card}})
            .content.at(0)
            ->Require<CardModule>()
            .CopiesCount();
    }
    void RestartBeforeMidnight(double seconds) {
        // Aims at the second midnight ahead, so the span stays positive even late in the day. At
        // 18:00 that is 30 hours away, and with 10 seconds the game restarts at 23:59:50 tomorrow.
        const DateTime now = TimeService::CurrentTime();
        Restart((now.Date().AddDays(2) - now).TotalSeconds() - seconds);
    }
};

}  // namespace Velmora
