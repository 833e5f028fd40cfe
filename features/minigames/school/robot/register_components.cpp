/*
 * Plays the tube game for the robot: SolveWaterSort plans all moves from the tubes as they stand,
 * and each move becomes a tap on its source and one on its destination, each waiting until no pour
 * is running.
 */
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/school/robot/water_sort_solver.h"
#include "features/minigames/school/school_game_controller.h"
#include "features/minigames/school/tube.h"

namespace Velmora {

namespace {

void PlaySchool(MinigameHands& hands, SchoolGameController& game) {
    const TubeHandler& board = game.Board();
    const auto tap = [&](int tube) {
        hands.Await("for the pour to end", [&] { return !board.IsPouring(); });
        hands.Tap(board.Tubes()[tube]->Object());
    };
    // Settles a selection left from before, so that the plan starts with none.
    if (const int selected = game.Puzzle().SelectedTube(); selected >= 0) tap(selected);
    const auto moves = SolveWaterSort(game.Puzzle().Tubes());
    if (!moves) hands.Fail("the tubes can't be sorted");
    for (const WaterSortPuzzle::Move& move : *moves) {
        tap(move.source);
        tap(move.destination);
    }
}

}  // namespace

void RegisterFeaturesMinigamesSchoolRobotComponents() {
    AddMinigamePlayer(PlaySchool);
}

}  // namespace Velmora
