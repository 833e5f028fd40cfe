/*
 * Registers the providers that RewardService asks; RewardCardServiceProvider is absent because the
 * card-pack service adds it.
 */
#include "simulation/rewards/reward_providers.h"

namespace Velmora {

void RegisterSimulationRewardsComponents() {
    RegisterComponents<IgnorableAdRewardServiceProvider, RewardExperienceServiceProvider,
                       RewardPackServiceProvider, RewardResourceServiceProvider,
                       RewardSoftCurrencyExchangeServiceProvider>();
}

}  // namespace Velmora
