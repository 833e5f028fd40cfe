/*
 * Checks the harness that plays the game in tests: which ways of ending it write a save, how its
 * clock moves, and that a test can bring tables of its own.
 */
#include "app/testing/played_game.h"

#include <gtest/gtest.h>

#include "core/save/save_messages.h"
#include "data/database/database_service.h"
#include "messages/backend.h"
#include "schema/message/descriptor.h"

namespace Velmora {
namespace {

TEST(PlayedGame, QuittingSavesOnceMoreAndAKillDoesNot) {
    PlayedGame game;
    Spy<MandatorySaveMessage> saves;
    Spy<GameLoadingFinishedNotice> starts;
    const std::string player = game.Ask(BackendPlayerInfoRequest{}).playerId;
    const std::int64_t began = game.Time().utcTicks;

    game.KillAndRestart();
    EXPECT_EQ(saves.Count(), 0u);
    game.Restart(3600);
    EXPECT_EQ(saves.Count(), 1u);
    // The spy was made after the first start, so it counts just the two restarts.
    EXPECT_EQ(starts.Count(), 2u);
    EXPECT_EQ(game.Ask(BackendPlayerInfoRequest{}).playerId, player);
    game.Away(3600);
    // Restart and Away each skip 3600 seconds, which makes two hours. The time spent running comes
    // on top, hence strictly more.
    EXPECT_GT(game.Time().utcTicks - began, TimeSpan::FromHours(2).Ticks());
}

TEST(PlayedGame, TakesTablesOfTheTest) {
    PlayedGame game({.tables = "currency Resource_Currency_Marbles:"});
    TableRows<IDatabaseEntry> rows;
    EXPECT_TRUE(DatabaseService::Instance()->TryGetEntries(*FindMessage("Velmora.BasicInfos"),
                                                           UniqueId("Resource_Currency_Marbles"), rows));
    EXPECT_THROW(game.Play("- tap: Nothing/Here\n  within: 0.1"), TextError);
}

}  // namespace
}  // namespace Velmora
