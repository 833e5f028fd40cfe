/*
 * Checks the water-sort puzzle's rules, the solver, the levels and the running game. The rule
 * tests touch tubes by index on a bare WaterSortPuzzle and compare states or whole racks, while
 * the last test plays taps through the scene and reads the fill that the glasses show. A pour
 * takes two touches, source then destination, so the order of calls matters throughout.
 */
#include <gmock/gmock.h>

#include "features/minigames/school/robot/water_sort_solver.h"
#include "features/minigames/school/school_game_controller.h"
#include "features/minigames/school/tube.h"
#include "features/minigames/school/tube_liquid.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"

namespace Velmora {
namespace {

using enum Colors;
using enum PuzzleResultStates;

WaterSortPuzzle PuzzleOf(const SchoolLevelData& level) {
    WaterSortPuzzle puzzle;
    puzzle.GeneratePuzzle(level);
    return puzzle;
}

// The first pour has three red sections on top but room for two, so one red stays behind. The
// second moves all three reds from tube 1 into the empty tube. Two undos have to take these back
// in reverse order, and a third finds nothing left.
TEST(SchoolRules, APourMovesWhatFitsAndUndoRestoresIt) {
    WaterSortPuzzle puzzle = PuzzleOf({.totalTubesNumber = 3, .tubes = {{Blue, Red, Red, Red}, {Blue, Red}}});
    const std::vector<TubeData> before = puzzle.Tubes();
    puzzle.InteractWithTube(0);
    EXPECT_EQ(puzzle.InteractWithTube(1).sectionsUpdated, 2);
    EXPECT_EQ(puzzle.Tubes(),
              (std::vector{TubeData({Blue, Red}), TubeData({Blue, Red, Red, Red}), TubeData()}));
    puzzle.InteractWithTube(1);
    EXPECT_EQ(puzzle.InteractWithTube(2).sectionsUpdated, 3);

    EXPECT_TRUE(puzzle.UndoLastAction());
    EXPECT_TRUE(puzzle.UndoLastAction());
    EXPECT_FALSE(puzzle.UndoLastAction());
    EXPECT_EQ(puzzle.Tubes(), before);
}

TEST(SchoolRules, ARefusedTouchKeepsTheSelection) {
    WaterSortPuzzle puzzle =
        PuzzleOf({.totalTubesNumber = 4, .tubes = {{Blue, Red}, {Red, Red, Red, Red}, {Blue}}});
    // The touches run on one puzzle, so each expectation depends on those before it. Tube 0 stays
    // selected through the refusals by the full tube 1 and by tube 2, whose blue top doesn't match
    // red. That is why touching tube 0 again unselects it rather than selecting it.
    const std::pair<int, PuzzleResultStates> touches[] = {{3, TubeAlreadyFilledOrEmpty},
                                                          {1, TubeAlreadyFilledOrEmpty},
                                                          {0, TubeSelected},
                                                          {1, TubeAlreadyFilledOrEmpty},
                                                          {2, TopSectionColorsDoNotMatch},
                                                          {0, TubeUnselected},
                                                          {0, TubeSelected},
                                                          {3, PouringValidated}};
    for (const auto& [tube, expected] : touches) {
        const PuzzleResult result = puzzle.InteractWithTube(tube);
        EXPECT_EQ(result.states, expected) << tube;
        EXPECT_FALSE(result.puzzleResolved);  // half a tube of one colour isn't sorted
    }
}

TEST(SchoolLevels, EachCanBeWonInAThirdOfItsTime) {
    const SchoolAnimationSettings motion;
    for (const SchoolLevelData& level : ShippedLevels<SchoolLevelData>("SchoolGame")) {
        WaterSortPuzzle puzzle = PuzzleOf(level);
        // The solver gets the tubes and answers with moves; these are then replayed on the puzzle
        // itself, so the win is judged by the puzzle's own rules.
        const auto moves = SolveWaterSort(puzzle.Tubes());
        ASSERT_TRUE(moves) << level.levelName;
        double seconds = 0;
        for (const auto& [source, destination] : *moves) {
            // The source has to be touched first: the touch on the destination, inside the sum
            // below, is what pours and tells the number of portions. With the default durations, a
            // pour of three takes 0.24 + 0.22 + 3 * 0.26 = 1.24 seconds.
            puzzle.InteractWithTube(source);
            seconds += motion.translationDuration + motion.endTranslationDuration +
                       motion.rotationDuration * puzzle.InteractWithTube(destination).sectionsUpdated;
        }
        EXPECT_TRUE(puzzle.IsResolved()) << level.levelName;
        EXPECT_LT(seconds * 3, level.timer) << level.levelName;
    }
}

TEST(SchoolLevels, FaultsAreNamed) {
    const TubeParseData red{Red, Red, Red, Red};
    // Each level has one fault, and its message must contain the given words. In the last, five
    // red sections fill one tube and leave a fifth that can't complete another.
    const std::pair<SchoolLevelData, std::string> cases[] = {
        {{.totalTubesNumber = 900, .timer = 9, .tubes = {red}}, "totalTubesNumber"},
        {{.totalTubesNumber = 2, .timer = 0, .tubes = {red}}, "timer"},
        {{.totalTubesNumber = 2, .timer = 9, .tubes = {{Colors(11)}}}, "unknown"},
        {{.totalTubesNumber = 2, .timer = 9, .tubes = {{NoColor, Red}}}, "floats"},
        {{.totalTubesNumber = 2, .timer = 9, .tubes = {red, {Red}}}, "fill no tube"}};
    for (const auto& [level, problem] : cases) EXPECT_THAT(level.Problem(), testing::HasSubstr(problem));
}

TEST(SchoolLevels, AMixedLevelHasFourPortionsOfEachColour) {
    WaterSortPuzzle puzzle;
    // Seven tubes less two empty ones leave five to fill, which is 20 sections, and five colours
    // of four portions are also 20, so each portion is dealt once.
    puzzle.GenerateProceduralLevel(7, 2, 5);
    EXPECT_EQ(std::ranges::count_if(puzzle.Tubes(), &TubeData::IsEmpty), 2);
    EXPECT_TRUE(SolveWaterSort(puzzle.Tubes()));
}

TEST(SchoolLevels, SurviveTheFuzzer) {
    FuzzLevels<SchoolLevelData>("SchoolGame", [](const SchoolLevelData& level) {
        WaterSortPuzzle puzzle = PuzzleOf(level);
        // A pour needs a selecting touch before it, so 30 touches make at most 15 pours. Undoing
        // them all must lead back to a freshly made puzzle.
        for (int i = 0; i < 30; ++i) puzzle.InteractWithTube(SharedRandom().Range(0, level.totalTubesNumber));
        while (puzzle.UndoLastAction()) {
        }
        EXPECT_EQ(puzzle.Tubes(), PuzzleOf(level).Tubes());
    });
}

TEST(SchoolGame, APourIgnoresTouchesAndOutlastsTheClock) {
    MinigameAlone alone;
    auto& game = alone.Open<SchoolGameController>({.game = "SchoolGame", .levels = R"({"AllLevels": [
        {"totalTubesNumber": 3, "timer": 60, "tubes": [{"color1": 1, "color2": 1, "color3": 1}, {"color1": 1}]}]})"});
    const auto fillOf = [&](int tube) { return game.Board().Tubes()[tube]->Liquid().Fill(); };
    // The pour from tube 0 to tube 2 is still running when Tube1 and Undo are tapped. Had the tap
    // on Tube1 counted, that tube would now be selected; had the undo counted, tube 2 would be
    // empty.
    alone.Play("[tap: Tube0, tap: Tube2, tap: Tube1, tap: Undo, wait: 2]");
    EXPECT_EQ(game.Puzzle().SelectedTube(), WaterSortPuzzle::NO_TUBE_SELECTED);
    EXPECT_EQ(fillOf(2), 3);
    alone.Play("- tap: Undo");
    EXPECT_EQ(fillOf(0), 3);
    EXPECT_EQ(fillOf(2), 0);

    // Three portions join the one in tube 1 and solve the level in the second tap. Taking the
    // whole 60 seconds away while the glass still pours must leave it a win.
    alone.Play("[tap: Tube0, tap: Tube1]");
    game.GetTimer().AddTime(-60);
    alone.Wait(5);
    EXPECT_EQ(alone.Host().wins, 1);
    EXPECT_EQ(alone.Host().losses, 0);
}

}  // namespace
}  // namespace Velmora
