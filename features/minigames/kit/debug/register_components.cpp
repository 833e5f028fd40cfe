#include "features/minigames/kit/debug/minigame_robot.h"
#include "features/minigames/kit/debug/practice_host.h"

namespace Velmora {

void RegisterFeaturesMinigamesKitDebugComponents() {
    RegisterComponents<PracticeHost>();
    AddMinigameRobotWords();
}

}  // namespace Velmora
