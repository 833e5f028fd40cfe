/*
 * Checks the drawing rules on a small fixed board, the shipped levels with the solver, the import
 * of level rows, and the whole game with simulated input. The rule tests and the solver test feed
 * cells straight to RoutePuzzle through Draw. The last test goes through the finger, the board and
 * the restart button instead, so it also covers the conversion from places to cells.
 */
#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/testing/expect_log.h"
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/police_station/police_station_minigame_controller.h"
#include "features/minigames/police_station/robot/route_solver.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"

namespace Velmora {
namespace {

using Cells = std::vector<LevelPoint>;

// One whole drag. The first cell is also passed to MoveTo, which ignores it since Press has
// already noted it as the cell under the finger.
void Draw(RoutePuzzle& puzzle, const Cells& cells) {
    puzzle.Press(cells.front());
    for (const LevelPoint& cell : cells) puzzle.MoveTo(cell);
    puzzle.Lift();
}

// . . B . . .
// R . . R . .
// . . . . . .
// . . B . . .
const PoliceStationLevelData Crossing{.gridSize = PoliceGridSize::SixByFour,
                                      .timer = 60,
                                      .startAndEndPointCoordinates = {{{0, 1}, {3, 1}}, {{2, 0}, {2, 3}}}};

TEST(PoliceStationRules, DragsDrawCutAndShortenLines) {
    const Cells straight{{2, 0}, {2, 1}, {2, 2}, {2, 3}};
    const Cells around{{2, 0}, {3, 0}, {4, 0}, {4, 1}, {4, 2}, {3, 2}, {3, 3}, {2, 3}};
    const Cells across{{0, 1}, {1, 1}, {2, 1}, {3, 1}};
    const struct {
        const char* what;
        std::vector<Cells> drags;
        Cells red, blue;
    } cases[] = {
        {"red through blue cuts it", {straight, across}, across, {{2, 0}}},
        {"a jump adds nothing", {{{0, 1}, {1, 2}, {0, 2}}}, {{0, 1}, {0, 2}}, {}},
        {"a foreign endpoint blocks", {{{0, 1}, {0, 0}, {1, 0}, {2, 0}}}, {{0, 1}, {0, 0}, {1, 0}}, {}},
        {"going back shortens", {{{0, 1}, {1, 1}, {2, 1}, {1, 1}}}, {{0, 1}, {1, 1}}, {}},
        {"a press in the middle cuts back", {straight, {{2, 1}, {1, 1}}}, {}, {{2, 0}, {2, 1}, {1, 1}}},
        {"the other endpoint starts anew", {{{0, 1}, {1, 1}}, {{3, 1}, {4, 1}}}, {{3, 1}, {4, 1}}, {}},
        {"an empty cell starts nothing", {{{1, 1}, {0, 1}, {0, 2}}}, {}, {}},
        {"overshooting harms nobody",
         {{{2, 0}, {3, 0}, {4, 0}, {4, 1}}, {{0, 1}, {1, 1}, {2, 1}, {3, 1}, {4, 1}}},
         across,
         {{2, 0}, {3, 0}, {4, 0}, {4, 1}}},
        {"cells may stay empty", {around, across}, across, around}};
    for (const auto& [what, drags, red, blue] : cases) {
        RoutePuzzle puzzle(Crossing);
        for (const Cells& drag : drags) Draw(puzzle, drag);
        EXPECT_EQ(puzzle.Lines()[0].points, red) << what;
        EXPECT_EQ(puzzle.Lines()[1].points, blue) << what;
        // Blue goes around red in the last case alone, and there both lines are complete; in the
        // others at least one is unfinished.
        EXPECT_EQ(puzzle.IsSolved(), blue == around) << what;
    }
}

TEST(PoliceStationLevels, EachCanBeSolvedInAllFourMirrorings) {
    // On 6 by 4 cells, mirroring both ways takes (0, 1) to (5 - 0, 3 - 1) = (5, 2).
    EXPECT_EQ(Crossing.Mirrored(true, true).startAndEndPointCoordinates[0].startPoint, (LevelPoint{5, 2}));
    for (const PoliceStationLevelData& level : ShippedLevels<PoliceStationLevelData>("PoliceStationGame")) {
        // The two lowest bits of the counter are the two mirrorings, so 0 to 3 covers every
        // combination.
        for (int flips = 0; flips < 4; ++flips) {
            RoutePuzzle puzzle(level.Mirrored(flips & 1, flips & 2));
            const auto routes = SolveRoutes(puzzle);
            // The solver may give up on a tight level, so a failure here doesn't prove that the
            // level has no solution.
            ASSERT_TRUE(routes) << level.levelName;
            // Replaying the routes as drags tests them against the real rules: a route that
            // crossed another would cut it, and the puzzle would stay unsolved.
            for (const Cells& route : *routes) Draw(puzzle, route);
            EXPECT_TRUE(puzzle.IsSolved()) << level.levelName;
        }
    }
}

TEST(PoliceStationLevels, AnImportedRowSurvivesAnUnknownGrid) {
    PoliceStationLevelData level;
    EXPECT_TRUE(level.TryParseLevelParameters("Level_Hard_3", "90", "8x6"));
    // An unknown grid is logged but doesn't fail the row. The 8 by 6 grid of the first row
    // remains, while difficulty and timer take the new values.
    ExpectLog("Unable to parse grid data value : 5x5");
    EXPECT_TRUE(level.TryParseLevelParameters("Level_Medium", "70", "5x5"));
    EXPECT_EQ(level.gridSize, PoliceGridSize::EightBySix);
    EXPECT_EQ(level.difficulty, Difficulties::Medium);
    EXPECT_EQ(level.timer, 70);
}

// Nothing is asserted, as getting through the drags is the test. They may leave the board, for
// instance at row -1 when the start is in row 0, and usually end with a jump.
TEST(PoliceStationLevels, SurviveTheFuzzer) {
    FuzzLevels<PoliceStationLevelData>("PoliceStationGame", [](const PoliceStationLevelData& level) {
        RoutePuzzle puzzle(level.Mirrored(true, true));
        for (const auto& [start, end] : level.startAndEndPointCoordinates)
            Draw(puzzle, {start, {start.x + 1, start.y}, {start.x + 1, start.y - 1}, end});
    });
}

TEST(PoliceStationGame, TheRobotWinsAHardLevelAndResetClearsTheLines) {
    MinigameAlone alone;
    auto& game = alone.Open<PoliceStationMinigameController>(
        {.game = "PoliceStationGame", .difficulty = Difficulties::Hard});
    alone.Play("- win minigame:");
    alone.Wait(3);
    EXPECT_EQ(alone.Host().wins, 1);

    game.ChangeToLevel(0);
    // Taken after the change of level, because it refers to a line inside the game's puzzle.
    const RoutePuzzle::Line& line = game.Puzzle().Lines()[0];
    Input& input = alone.GetApplication().Get<Input>();
    alone.Wait(0.5);
    input.Press(0,
                MinigameHands::PointIn(*game.Board().Object().GetRect(), game.Board().PlaceOf(line.goal1)));
    input.Lift(0);
    alone.Step(3);
    // Lifting the finger keeps what was drawn, so the pressed goal is still there for the restart
    // to clear.
    EXPECT_EQ(line.points.size(), 1u);
    alone.Play("- tap: Restart");
    EXPECT_EQ(line.points.size(), 0u);
}

}  // namespace
}  // namespace Velmora
