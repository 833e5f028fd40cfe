/*
 * Registers four component types that reward views use. RewardClaim isn't among them;
 * RewardDispatcher adds it in code.
 */
#include "engine/scene/component_type.h"
#include "screens/rewards/reward_component.h"
#include "screens/rewards/reward_dispatcher.h"

namespace Velmora {

void RegisterScreensRewardsComponents() {
    RegisterComponents<RewardCeremonyAnimationSequence, RewardDispatcher, RewardBox, RewardComponent>();
}

}  // namespace Velmora
