#include "engine/scene/component_type.h"
#include "screens/rewards/reward_component.h"

namespace Velmora {

void RegisterScreensRewardsComponents() {
    RegisterComponents<RewardComponent>();
}

}  // namespace Velmora
