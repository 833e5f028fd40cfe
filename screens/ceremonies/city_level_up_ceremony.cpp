/*
 * Carries a level-up from the snapshot of rewards that are already open to the announcement of the
 * new level. The start blocks input and opens the view, or subscribes to the top bar's message and
 * lets the updates count the seconds as a fallback. Both ways meet in OpenView, which acts once,
 * and the clean-up lifts the block before it broadcasts the level.
 */
#include "screens/ceremonies/city_level_up_ceremony.h"

#include "engine/app/application.h"
#include "messages/city_levels.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

CityLevelUpCeremony::CityLevelUpCeremony(int cityLevel, const UniqueId& cityId,
                                         std::shared_ptr<RewardModule> rewardModule,
                                         bool forceOpenLevelUpView)
    : BaseCeremony(CeremonyType::PlayerLevelUp),
      cityLevel(cityLevel),
      cityId(cityId),
      rewardModule(std::move(rewardModule)),
      forceOpenLevelUpView(forceOpenLevelUpView) {
    // Reads the member, since the parameter of the same name has been moved from and is null by
    // now.
    if (!this->rewardModule) return;
    // The level opens its things after this. Earlier versions of the game opened some of them at lower levels.
    for (const Reward& reward : this->rewardModule->Rewards()) {
        const auto* set = ContentAvailabilityService::FindConditionSet(Tags::ContentUnlockable, reward.id);
        if (set && set->result.Satisfied()) openBefore.push_back(reward.id);
    }
}

void CityLevelUpCeremony::OnStartCeremony() {
    CeremonyInputBlockerProxy::ActivateBlocker();
    if (forceOpenLevelUpView)
        OpenView();
    else
        On<CityLevelAndWealthWidgetUpdatedMessage>(&CityLevelUpCeremony::OpenView);
}

// The top bar may be hidden, or have counted up while other ceremonies played.
void CityLevelUpCeremony::OnUpdateCeremony() {
    // The time adds up frame by frame: with frames of 0.5 seconds, the sixth update reaches 3 and
    // opens the view.
    secondsWaited += Application::Current().GetClock().DeltaTime();
    if (hasOpenedView || secondsWaited < LongestWaitForTopBar) return;
    DEV_LOG_WARNING("The top bar hasn't counted up to the new level");
    OpenView();
}

void CityLevelUpCeremony::OpenView() {
    // Sets the flag and tests its old value, so a message that arrives after the timeout opens no
    // second view.
    if (std::exchange(hasOpenedView, true)) return;
    OpenCityLevelUpView open;
    static_cast<CityLevelUpViewData&>(open) = {cityId, cityLevel, rewardModule, openBefore};
    Broadcast(Synchronous(open));
}

void CityLevelUpCeremony::OnCleanCeremony() {
    CeremonyInputBlockerProxy::DeactivateBlocker();
    Broadcast(PlayerLevelUp{.newLevel = cityLevel, .softCurrency = 0});
}

}  // namespace Velmora
