/*
 * Tests the electric minigame from its rules up to play by touch. The rule tests build small
 * levels and check slides, sparks, mirroring and drag directions on the puzzle alone. The level
 * tests scramble the shipped levels, solve them and feed altered ones to the puzzle. The game
 * tests open a running game and send it presses, moves and lifts, stepping the game in between so
 * that the input takes effect before the puzzle is examined.
 */
#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/electric/electric_game_controller.h"
#include "features/minigames/electric/robot/wire_solver.h"
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"

namespace Velmora {
namespace {

using enum ElectricTileType;
using enum WireDirection;
using EdgeList = std::vector<WirePuzzle::Edge>;

// The other cells are holes.
ElectricLevelData LevelWith(const std::vector<ElectricTileData>& tiles) {
    ElectricLevelData level{.timeLimit = 60};
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) level.grid.push_back({.index = cell});
    for (const ElectricTileData& tile : tiles) level.grid[tile.index] = tile;
    return level;
}

// Sliding the ═ from 7 north to 1 joins the battery on 0 to the bulb on 2, which solves the level.
const ElectricLevelData OneSlide =
    LevelWith({{0, "SR", Start}, {7, "═", Movable}, {2, "EL", End}, {8, "", Locked}});

TEST(ElectricRules, OnlyMovableTilesSlideAndOnlyIntoHoles) {
    WirePuzzle puzzle(OneSlide, false);
    puzzle.ShuffleTiles(SharedRandom());  // leaves an unsolved level alone
    // In turn: a battery, a bulb, a bolted tile, a hole, and a movable tile whose neighbour 8 is
    // bolted.
    for (const WirePuzzle::Edge& refused : EdgeList{{0, S}, {2, E}, {8, S}, {1, S}, {7, E}})
        EXPECT_FALSE(puzzle.Slide(refused)) << refused.cell;
    EXPECT_FALSE(puzzle.IsSolved());
    EXPECT_TRUE(puzzle.Slide({7, N}));
    EXPECT_TRUE(puzzle.IsSolved());
    // The tile now lies in the top row, so there is no cell to the north.
    EXPECT_FALSE(puzzle.Slide({1, N}));
}

TEST(ElectricRules, PowerSparksWhereItEnds) {
    // The first three neighbours offer no wire to the battery on 0, so its own end sparks. In ╗╚
    // just the piece with the west edge is powered, and its south end is open. The ╬ sparks at its
    // three other ends, and the bulb takes the power without a spark.
    const std::pair<ElectricTileData, EdgeList> cases[] = {{{1, "║", Locked}, {{0, E}}},
                                                           {{1, "═", Empty}, {{0, E}}},
                                                           {{1, "?", Locked}, {{0, E}}},
                                                           {{1, "╗╚", Locked}, {{1, S}}},
                                                           {{1, "╬", Locked}, {{1, N}, {1, S}, {1, E}}},
                                                           {{1, "EL", Locked}, {}}};
    for (const auto& [tile, sparks] : cases)
        EXPECT_EQ(WirePuzzle(LevelWith({{0, "SR", Start}, tile}), false).Sparks(), sparks) << tile.wireCode;
}

TEST(ElectricRules, EveryBulbMustBeLit) {
    // Mirroring sends cells 0, 1, 2 and 7 to 5, 4, 3 and 10, and ╗╚ becomes ╝╔. Power from 5
    // enters the south-east piece on 4 and lights the bulb on 10, while the north-west piece that
    // touches the bulb on 3 stays dark.
    const WirePuzzle puzzle(LevelWith({{0, "SR", Start}, {1, "╗╚", Locked}, {2, "EL", End}, {7, "EU", End}}),
                            true);
    EXPECT_EQ(puzzle.At(5).wireCode, "SL");
    EXPECT_TRUE(puzzle.At(10).IsLit());
    EXPECT_FALSE(puzzle.At(3).IsLit());
    EXPECT_FALSE(puzzle.IsSolved());
}

TEST(ElectricRules, ADragNeedsLengthAndAClearDirection) {
    // A length equal to the threshold is enough, the longer axis decides, and an exact diagonal
    // has no direction.
    const std::pair<Vector2, std::optional<WireDirection>> cases[] = {
        {{79, 0}, {}}, {{80, 0}, E}, {{-90, 50}, W}, {{10, -80}, S}, {{0, 80}, N}, {{90, 90}, {}}};
    for (const auto& [drag, direction] : cases) EXPECT_EQ(GetDragDirection(drag, 80), direction);
}

TEST(ElectricLevels, EachScrambleCanBeSolvedInTime) {
    const int seeds = std::getenv("VELMORA_LONG_TESTS") ? 200 : 4;
    for (const ElectricLevelData& level : ShippedLevels<ElectricLevelData>("Electric")) {
        for (int seed = 0; seed < seeds; ++seed) {
            // Odd seeds play the level mirrored.
            WirePuzzle puzzle(level, seed % 2 == 1);
            Random random(seed);
            puzzle.ShuffleTiles(random);
            EXPECT_FALSE(puzzle.IsSolved()) << level.levelID;
            const auto moves = SolveWires(puzzle);
            EXPECT_TRUE(moves) << level.levelID << ", seed " << seed;
            if (!moves) continue;
            // Allows two units of the time limit for each slide: a limit of 60 is kept by at most
            // 29 slides.
            EXPECT_LT(std::ssize(*moves) * 2, level.timeLimit) << level.levelID << ", seed " << seed;
        }
    }
}

TEST(ElectricLevels, SurviveTheFuzzer) {
    FuzzLevels<ElectricLevelData>("Electric", [](const ElectricLevelData& level) {
        WirePuzzle puzzle(level, true);
        // Tries one slide per cell, with the directions taking turns. The results aren't checked,
        // as many of these slides are refused.
        for (int cell = 0; cell < WirePuzzle::CellCount; ++cell)
            puzzle.Slide({cell, WireDirections[cell % 4]});
    });
}

TEST(ElectricGame, TheRobotWinsAHardLevelByTouches) {
    MinigameAlone alone;
    alone.Open({.game = "Electric", .mirrored = true, .difficulty = Difficulties::Hard});
    alone.Play("- win minigame:");
    alone.Wait(2.5);
    // The win must be counted within the last half of a unit waited, so one that is reported too
    // early fails as well.
    EXPECT_EQ(alone.Host().wins, 0);
    alone.Wait(0.5);
    EXPECT_EQ(alone.Host().wins, 1);
}

ElectricGameController& OpenLevel(MinigameAlone& alone, const ElectricLevelData& level) {
    // The level goes in as the only entry of a JSON list, unmirrored so that the tests can use its
    // cell numbers.
    return alone.Open<ElectricGameController>({.game = "Electric",
                                               .mirrored = false,
                                               .levels = "{\"AllLevels\": [" + Detail::ToJson(level) + "]}"});
}

TEST(ElectricGame, NeitherAShortDragNorOneThatOutlastsTheClockSlides) {
    MinigameAlone alone;
    ElectricGameController& game = OpenLevel(alone, OneSlide);
    Input& input = alone.GetApplication().Get<Input>();
    const auto drag = [&](float up, double secondsLost) {
        const UiRect& board = *game.Board().Object().GetRect();
        input.Press(0, MinigameHands::PointIn(board, WireBoard::PlaceOf(7)));
        input.Move(0, MinigameHands::PointIn(board, WireBoard::PlaceOf(7) + Vector2(0, up)));
        alone.Step(3);
        // Time is taken away while the finger is still down, so the lift comes after the clock has
        // run out.
        game.GetTimer().AddTime(-secondsLost);
        alone.Step(2);
        input.Lift(0);
        alone.Step(3);
        return game.Puzzle().IsSolved();
    };
    EXPECT_FALSE(drag(79, 0));
    // Long enough for a slide on lifting, but the loss of 60 uses up the level's whole time limit.
    EXPECT_FALSE(drag(140, 60));
    // Play goes on with the same board, and a drag just over the threshold now wins.
    game.ExtendPlay();
    EXPECT_TRUE(drag(80.1f, 0));
    EXPECT_EQ(game.State(), PlayState::Won);
}

TEST(ElectricGame, AHeldTileFollowsTheFingerAlongTheHoles) {
    const ElectricLevelData level =
        LevelWith({{0, "SR", Start}, {2, "EL", End}, {8, "", Locked}, {14, "═", Movable}, {16, "", Locked}});
    MinigameAlone alone;
    ElectricGameController& game = OpenLevel(alone, level);
    Input& input = alone.GetApplication().Get<Input>();
    const auto pointAt = [&](int cell) {
        return MinigameHands::PointIn(*game.Board().Object().GetRect(), WireBoard::PlaceOf(cell));
    };
    struct Case {
        const char* what;
        std::vector<int> fingerAt;
        int tileAt;
    };
    // The cases share one board, and each starts where the one before left the tile, so their
    // order matters. The last one puts the ═ on 1, between battery and bulb.
    const Case cases[] = {{"straight on", {14, 13, 12}, 12},
                          {"around a corner", {12, 6, 7}, 7},
                          {"not past a bolted tile", {7, 8, 9}, 7},
                          {"there and back", {7, 13, 14, 13, 7}, 7},
                          {"a corner that the finger overshoots", {7, 13, 17, 11}, 11},
                          {"into its gap", {11, 9, 15, 13, 7, 1}, 1}};
    for (const auto& [what, fingerAt, tileAt] : cases) {
        input.Press(0, pointAt(fingerAt.front()));
        alone.Step(2);
        for (const int cell : fingerAt) {
            input.Move(0, pointAt(cell));
            alone.Step(2);
        }
        // Identity 14 stays with the tile wherever it goes. It is checked again after the lift,
        // which must not add another slide to those made while following.
        EXPECT_EQ(game.Puzzle().At(tileAt).identity, 14) << what;
        input.Lift(0);
        alone.Step(3);
        EXPECT_EQ(game.Puzzle().At(tileAt).identity, 14) << what << ", let go";
    }
    EXPECT_EQ(game.State(), PlayState::Won);
}

}  // namespace
}  // namespace Velmora
