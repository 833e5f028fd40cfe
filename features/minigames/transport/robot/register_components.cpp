/*
 * Plays the transport game by touches: it solves the board as it stands, then drags the vehicles
 * one after another to the places in the solution.
 */
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/transport/robot/transport_solver.h"
#include "features/minigames/transport/transport_controller.h"

namespace Velmora {

namespace {

void PlayTransport(MinigameHands& hands, TransportMiniGameController& game) {
    const auto moves = SolveTransport(game.Board().Map());
    if (!moves) hands.Fail("the car can't get out");
    const auto pointOf = [&](int row, int column) {
        // Rows count downwards while y points up: row 2, column 3 lies at (3, -2) slots from the
        // origin.
        return MinigameHands::PointIn(game.Spawner().Origin(),
                                      game.Spawner().SlotSize() * Vector2(column, -row));
    };
    for (const auto& [id, place] : *moves) {
        // Copied before the drag, which changes the row or column on the board.
        const TransportMiniGameBoard::Vehicle vehicle = *game.Board().Find(id);
        hands.robot.Press(pointOf(vehicle.row, vehicle.column));
        hands.robot.MoveTo(vehicle.isVertical ? pointOf(place, vehicle.column) : pointOf(vehicle.row, place),
                           0.25);
        hands.robot.Lift();
    }
}

}  // namespace

void RegisterFeaturesMinigamesTransportRobotComponents() {
    AddMinigamePlayer(PlayTransport);
}

}  // namespace Velmora
