/*
 * Plays the electric minigame by touch: it solves the current puzzle into a list of slides, then
 * drags each tile from its cell to the next.
 */
#include "features/minigames/electric/electric_game_controller.h"
#include "features/minigames/electric/robot/wire_solver.h"
#include "features/minigames/kit/robot/minigame_robot.h"

namespace Velmora {

namespace {

void PlayElectric(MinigameHands& hands, ElectricGameController& game) {
    const auto pointOf = [&](int cell) {
        return MinigameHands::PointIn(*game.Board().Object().GetRect(), WireBoard::PlaceOf(cell));
    };
    const auto moves = SolveWires(game.Puzzle());
    if (!moves) hands.Fail("the bulbs can't be lit");
    for (const WirePuzzle::Edge& move : *moves) {
        hands.robot.Press(pointOf(move.cell));
        // The solver returns slides that end in a hole on the board, so the cell beyond exists.
        hands.robot.MoveTo(pointOf(*WirePuzzle::Beyond(move)), 0.15);
        hands.robot.Lift();
    }
}

}  // namespace

void RegisterFeaturesMinigamesElectricRobotComponents() {
    AddMinigamePlayer(PlayElectric);
}

}  // namespace Velmora
