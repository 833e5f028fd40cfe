/*
 * Tests the waterworks game from its rules up to a played level. Small hand-made puzzles pin down
 * crossings, leaks and winning; the shipped levels are then shuffled and solved with and without
 * mirroring. The last tests load old saved progress and let the robot play through the real board,
 * with waits for its water and fades.
 */
#include <gmock/gmock.h>

#include "engine/files/preferences.h"
#include "features/minigames/fire_station/fire_station_controller.h"
#include "features/minigames/host/minigame_app_save.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"
#include "features/minigames/waterworks/pipe_picture.h"
#include "features/minigames/waterworks/waterworks_game_controller.h"

namespace Velmora {
namespace {

using enum PipeType;
using testing::ElementsAre;
using testing::IsEmpty;

bool IsTight(const Pipe& pipe) {
    return pipe.isFilled && pipe.leaks.empty();
}

TEST(WaterworksRules, WaterCrossesWithoutMixingAndLeaksAtOpenEnds) {
    // The tank on tile 1 opens right. Its water crosses tile 5 and the straight pipe on 9 to the
    // faucet on 13. The faucet on 6 opens up towards the upright pipe, which must stay dry.
    PipePuzzle puzzle(
        {.waterworksTileValues = {{1, Start, 3}, {5, Cross}, {9, Straight, 3}, {13, End}, {6, End, 1}}},
        false);
    const std::vector<Pipe>& pipes = puzzle.Pipes();
    const Pipe &upright = pipes[1], &across = pipes[2], &faucet = pipes[4];
    EXPECT_FALSE(upright.isFilled);
    EXPECT_TRUE(faucet.isFilled);
    // A tank, a crossing, a faucet and an empty tile.
    for (const int fixed : {1, 5, 13, 20}) EXPECT_FALSE(puzzle.RotatePipe(fixed)) << fixed;

    puzzle.RotatePipe(9);
    EXPECT_THAT(across.leaks, ElementsAre(PipeConnection::Right));
    EXPECT_FALSE(faucet.isFilled);
    EXPECT_FALSE(puzzle.TestWinningCondition());
    // The rotation goes from 3 to 0 and now to 1, a half turn from the goal, which counts as
    // solved for a straight pipe.
    puzzle.RotatePipe(9);  // either way round will do
    EXPECT_THAT(across.leaks, IsEmpty());
    EXPECT_TRUE(puzzle.TestWinningCondition());
}

TEST(WaterworksRules, ARunningFaucetAloneDoesNotWin) {
    PipePuzzle puzzle({.waterworksTileValues = {{0, Start, 3}, {4, T_Shaped, 3}, {8, End}}}, false);
    // Two turns take the rotation from 3 to 1. The pipe still joins left and right, so the faucet
    // runs, but its third opening now points up instead of down.
    puzzle.RotatePipe(4);
    puzzle.RotatePipe(4);
    EXPECT_TRUE(puzzle.Pipes()[2].isFilled);
    EXPECT_THAT(puzzle.Pipes()[1].leaks, ElementsAre(PipeConnection::Up));
    EXPECT_FALSE(puzzle.TestWinningCondition());
}

TEST(WaterworksLevels, EachIsSpunAsAskedAndEndsWithoutALeak) {
    for (const WaterworksLevelData& level : ShippedLevels<WaterworksLevelData>("Waterworks")) {
        for (int seed = 0; seed < 6; ++seed) {
            // Odd seeds play the mirrored level.
            PipePuzzle puzzle(level, seed % 2 == 1);
            Random random(seed);
            puzzle.ShufflePipes(level.numberOfTilesToSpin, random);
            // Needs at least as many turnable pipes in the level as it asks to spin, and a shuffle
            // that leaves none of them solved.
            EXPECT_EQ(std::ranges::count(puzzle.Pipes(), false, &Pipe::IsValid), level.numberOfTilesToSpin);
            int taps = 0;
            for (const Pipe& pipe : puzzle.Pipes()) {
                while (!pipe.IsValid() && puzzle.RotatePipe(pipe.tile)) ++taps;
            }
            EXPECT_TRUE(puzzle.TestWinningCondition());
            EXPECT_TRUE(std::ranges::all_of(puzzle.Pipes(), IsTight));
            // Less than one tap a second has to be enough.
            EXPECT_LT(taps, level.timeLimit);
        }
    }
}

TEST(WaterworksLevels, SurviveTheFuzzer) {
    FuzzLevels<WaterworksLevelData>("Waterworks", [](const WaterworksLevelData& level) {
        PipePuzzle puzzle(level, true);
        puzzle.ShufflePipes(level.numberOfTilesToSpin, SharedRandom());
        // The tile may be empty or fixed, in which case nothing turns. The test has no
        // expectations of its own; the calls only have to run through.
        puzzle.RotatePipe(SharedRandom().Range(0, PipePuzzle::TileCount));
    });
}

TEST(WaterworksSave, SharesOldProgressWithTheFireStation) {
    MinigameAlone alone;
    Preferences& old = alone.GetApplication().Get<Preferences>();
    old.SetInt("lastPlayedLevelIndex", 4);
    old.SetInt("wasTutorialAlreadyOpened", 1);
    FireStationMinigameSave before, after;
    WaterworksMinigameSave waterworks;
    // The fire station loads twice, so that the last round shows that the old values are still
    // there after both games have read them.
    for (BasicMinigameSave* save : std::initializer_list<BasicMinigameSave*>{&before, &waterworks, &after}) {
        VelmoraMinigameSaveProxy proxy;
        proxy.appSave = std::make_shared<MinigameAppSave>(save->Name());
        proxy.LoadTo(*save);
        EXPECT_EQ(save->LastPlayedLevelIndex(), 4) << save->Name();
        EXPECT_TRUE(save->WasTutorialAlreadyOpened()) << save->Name();
    }
}

TEST(WaterworksGame, TheRobotWinsByTouchesAndTheNextLevelReplacesThePipes) {
    MinigameAlone alone;
    auto& game =
        alone.Open<WaterworksGameController>({.game = "Waterworks", .difficulty = Difficulties::Hard});
    // Counts the pictures in the scene, including those that fade out and that the board no longer
    // lists.
    const auto pictures = [&] { return game.Board().Object().GetAllBelow<PipePicture>(); };
    alone.Play("- win minigame:");
    // Winning does not wait for the water, so this gives it time to fill every pipe.
    alone.Wait(3);
    EXPECT_EQ(alone.Host().wins, 1);
    EXPECT_THAT(alone.Host().sounds, testing::Contains("Evt_CP_WW_FaucetConnected"));
    for (const Ref<PipePicture>& picture : pictures()) EXPECT_EQ(picture->Fill(), 1);

    const std::size_t before = pictures().size();
    game.ChangeToLevel(0);
    // Shorter than the default fade of 0.5 seconds, so the old pictures are still there; the
    // further second below takes it past the fade.
    alone.Wait(0.3);
    EXPECT_EQ(pictures().size(), before) << "they fade out first";
    const double allowed = game.Levels().Level().timeLimit;
    EXPECT_GT(game.GetTimer().TimeLeft(), allowed) << "not on the player's time";
    alone.Wait(1);
    EXPECT_LT(game.GetTimer().TimeLeft(), allowed);
    EXPECT_TRUE(game.IsRunning());
    EXPECT_EQ(pictures().size(), game.Puzzle().Pipes().size());
    // The level that came in by the change must be playable too.
    alone.Play("- win minigame:");
}

}  // namespace
}  // namespace Velmora
