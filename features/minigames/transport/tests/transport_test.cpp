/*
 * Tests the transport game from the inside out: the board's rules on a small map, the shipped and
 * the damaged levels, and then the real game under simulated fingers. The solver supplies the
 * number of moves that a level needs. Comparing the map text with the starting one shows that
 * moves were undone or never made.
 */
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"
#include "features/minigames/transport/robot/transport_solver.h"
#include "features/minigames/transport/transport_controller.h"

namespace Velmora {
namespace {

using Board = TransportMiniGameBoard;
// B is three slots long and stands in the way of A in the third row. Row 3, its last place, is the
// one that clears that way.
const std::string Blocked =
    "oooBoo"
    "oooBoo"
    "AAoBoo"
    "oooooo"
    "oooooo"
    "CCoooo";

TEST(TransportBoard, MovesAreBoundedRecordedAndUndone) {
    Board board(Blocked);
    EXPECT_EQ(board.GetDragBounds('A').most, 1);
    EXPECT_EQ(board.RegisterPlayerAction('C', 0), Board::Outcome::Stayed);
    EXPECT_FALSE(board.CanRevert());
    EXPECT_EQ(board.RegisterPlayerAction('B', 3), Board::Outcome::Moved);
    EXPECT_EQ(board.GetDragBounds('C').most, 1);
    EXPECT_EQ(board.GetDragBounds('A').most, 6);
    EXPECT_EQ(board.RegisterPlayerAction('A', 4), Board::Outcome::Moved);
    // Tried on a copy, so that the original keeps its two moves for the two reverts below.
    EXPECT_EQ(Board(board).RegisterPlayerAction('A', 5), Board::Outcome::Left);
    board.RevertLastPlayerAction();
    board.RevertLastPlayerAction();
    EXPECT_EQ(board.Map(), Blocked);
    EXPECT_FALSE(board.CanRevert());
}

TEST(TransportLevels, EachCanBeWonInItsTime) {
    for (const TransportLevelData& level : ShippedLevels<TransportLevelData>("PublicTransportGame")) {
        const auto moves = SolveTransport(level.gridData);
        ASSERT_TRUE(moves) << level.levelName;
        // Allows six seconds a move: a way of 8 moves needs more than 48 seconds.
        EXPECT_LT(moves->size() * 6, level.countdownDuration) << level.levelName;
    }
}

TEST(TransportLevels, FaultsAreNamed) {
    // The grids fail in turn for 3 slots instead of 36, a B in slot 0 away from its column, an A
    // that stands upright, and no A at all.
    const std::pair<std::string, std::string> cases[] = {
        {"AAo", "length"},
        {"B" + Blocked.substr(1), "in a line"},
        {"AoooooAooooo" + std::string(24, 'o'), "player's car"},
        {std::string(36, 'o'), "player's car"}};
    for (const auto& [grid, problem] : cases)
        EXPECT_THAT((TransportLevelData{.gridData = grid, .countdownDuration = 9}.Problem()),
                    testing::HasSubstr(problem));
}

TEST(TransportLevels, SurviveTheFuzzer) {
    FuzzLevels<TransportLevelData>("PublicTransportGame", [](const TransportLevelData& level) {
        Board board(level.gridData);
        // Places from -2 to 8 go past both ends of the board, so the clamping is put to work too.
        // Reverting everything has to give the grid back, even if the player's car has left.
        for (const Board::Vehicle& vehicle : std::vector(board.Vehicles()))
            board.RegisterPlayerAction(vehicle.id, SharedRandom().Range(-2, 9));
        while (board.CanRevert()) board.RevertLastPlayerAction();
        EXPECT_EQ(board.Map(), level.gridData);
    });
}

TEST(TransportGame, FingersDragAlongTheLine) {
    MinigameAlone alone;
    auto& game = alone.Open<TransportMiniGameController>(
        {.game = "PublicTransportGame",
         .levels = R"({"AllLevels": [{"countdownDuration": 60, "gridData": ")" + Blocked + "\"}]}"});
    alone.Play("[{drag: VehicleB, by: [300, -300]}, {drag: VehicleB, by: [0, -30]}]");
    EXPECT_EQ(game.Board().Map(), Blocked) << "across its line, and less than half a slot";
    alone.Play("[{drag: VehicleB, by: [0, -290]}]");
    EXPECT_EQ(game.Board().Find('B')->row, 3);
    // Undo puts B back in row 0, so this drag counts from there.
    alone.Play("[tap: Undo, {press: VehicleB}, {move by: [0, -200]}]");
    EXPECT_EQ(game.Board().Find('B')->row, 2);

    auto& first = alone.Open({.game = "PublicTransportGame", .isFirstPlay = true});
    EXPECT_GT(first.Levels().GetLastGeneratedLevel(), 0) << "here a new player gets any but the first";
}

}  // namespace
}  // namespace Velmora
