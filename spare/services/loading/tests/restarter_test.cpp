/*
 * Boots the game, restarts it hard and checks that the same world comes back. The census from
 * before the restart is the measure, so a leftover or a missing object would show at the end.
 */
#include "app/testing/booted_game.h"
#include "core/save/save_messages.h"
#include "spare/services/loading/tempory_game_restarter.h"

namespace Velmora {
namespace {

TEST_F(BootedGame, AHardRestartThrowsEverythingAway) {
    const std::string before = Census();
    const Ref<LoadingProcessService> old = LoadingProcessService::Instance();
    World& world = game.GetApplication().GetWorld();
    world.Create("Restarter").Add<TemporyGameRestarter>();
    world.Create("Second").Add<TemporyGameRestarter>();  // gives way
    game.GetApplication().Step(1.0 / 60);
    EXPECT_FALSE(Shows("Second"));
    // Stands in for the end of a save, which the restarter waits for.
    Ask<SaveServiceOperationStatusChange>([](auto& change) { change.operationType = OperationType::Saving; });
    // The Ref turns null when the old loading service is destroyed.
    game.GetApplication().StepUntil([&] { return !old; }, 100);
    EXPECT_FALSE(Shows("City"));
    Load();
    game.GetApplication().StepUntil([&] { return game.IsPlayable(); }, 300);  // the loading view has gone
    EXPECT_TRUE(Shows("City/AC_Brown"));
    EXPECT_EQ(Census(), before);
}

}  // namespace
}  // namespace Velmora
