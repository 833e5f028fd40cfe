/*
 * Teaches the robot to play the fire station by tapping one burning window after another until the
 * game stops running.
 */
#include "features/minigames/fire_station/fire_station_controller.h"
#include "features/minigames/kit/robot/minigame_robot.h"

namespace Velmora {

namespace {

void PlayFireStation(MinigameHands& hands, FireStationController& game) {
    while (game.IsRunning()) {
        const auto& windows = game.Fires().Windows();
        const auto burning = std::ranges::find(windows, FireCycle::Window::Burning);
        // Splashing windows are passed over, since a tap on them scores nothing.
        if (burning != windows.end())
            hands.robot.Tap(MinigameHands::PointOf(game.WindowAt(burning - windows.begin())));
        hands.robot.Wait(0.3);
    }
}

}  // namespace

void RegisterFeaturesMinigamesFireStationRobotComponents() {
    AddMinigamePlayer(PlayFireStation);
}

}  // namespace Velmora
