/*
 * Hands the registration on to AddMinigameRobotWords, which adds the steps and values.
 */
#include "features/minigames/kit/robot/minigame_robot.h"

namespace Velmora {

void RegisterFeaturesMinigamesKitRobotComponents() {
    AddMinigameRobotWords();
}

}  // namespace Velmora
