/*
 * Lets a robot play the police station game by solving the current puzzle and dragging along each
 * route.
 */
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/police_station/police_station_minigame_controller.h"
#include "features/minigames/police_station/robot/route_solver.h"

namespace Velmora {

namespace {

void PlayPoliceStation(MinigameHands& hands, PoliceStationMinigameController& game) {
    // PlaceOf gives a place on the board, which PointIn turns into a point for the robot's hand.
    const auto pointOf = [&](const LevelPoint& cell) {
        return MinigameHands::PointIn(*game.Board().Object().GetRect(), game.Board().PlaceOf(cell));
    };
    const auto routes = SolveRoutes(game.Puzzle());
    if (!routes) hands.Fail("the routes can't be laid");
    for (const std::vector<LevelPoint>& route : *routes) {
        hands.robot.Press(pointOf(route.front()));
        // Every cell gets its own move, because consecutive cells of a solved route are neighbours
        // and none is skipped.
        for (const LevelPoint& cell : route) hands.robot.MoveTo(pointOf(cell), 0.07);
        hands.robot.Lift();
    }
}

}  // namespace

void RegisterFeaturesMinigamesPoliceStationRobotComponents() {
    AddMinigamePlayer(PlayPoliceStation);
}

}  // namespace Velmora
