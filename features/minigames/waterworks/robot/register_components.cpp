/*
 * Plays the waterworks game by tapping each pipe's tile until the pipe is valid.
 */
#include "features/minigames/kit/robot/minigame_robot.h"
#include "features/minigames/waterworks/waterworks_game_controller.h"

namespace Velmora {

namespace {

void PlayWaterworks(MinigameHands& hands, WaterworksGameController& game) {
    hands.Await("for the pipes", [&] { return game.Board().HasPipes(); });
    for (const Pipe& pipe : game.Puzzle().Pipes()) {
        // Three quarter turns reach every rotation, and the limit ends the loop if taps have no
        // effect. The reference sees each turn.
        for (int taps = 0; taps < 3 && !pipe.IsValid(); ++taps) hands.Tap(game.Board().TileObject(pipe.tile));
    }
}

}  // namespace

void RegisterFeaturesMinigamesWaterworksRobotComponents() {
    AddMinigamePlayer(PlayWaterworks);
}

}  // namespace Velmora
