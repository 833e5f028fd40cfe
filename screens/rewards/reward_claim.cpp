/*
 * Puts a save transaction around the granting of a reward and reports when the reward has been
 * counted. Begin opens the transaction, and Grant sends the reward, commits and then waits. The
 * wait ends with the last matching message, with StopWaiting or when Patience runs out.
 */
#include "screens/rewards/reward_claim.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "data/save/save_transaction.h"
#include "engine/app/application.h"
#include "screens/rewards/reward_component.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

void RewardClaim::SetupCommunicatorCallback() {
    On<RewardProcessedMessage>([this](const RewardProcessedMessage& processed) {
        if (isWaiting && processed.source == source && --uncounted == 0) StopWaiting();
    });
}

void RewardClaim::Begin() {
    Bus().Send(Synchronous(BeginSaveTransaction{.owner = this}));
}

void RewardClaim::Grant(const UniqueId& rewardSource, std::vector<Reward> rewards,
                        const std::function<void()>& grant, std::function<void()> whenCounted) {
    source = rewardSource;
    onCounted = std::move(whenCounted);
    uncounted = 0;
    secondsWaited = 0;
    // Set before grant() runs, since the reward may be reported while it is still being sent, and
    // the handler ignores messages outside a wait.
    isWaiting = true;
    // Only currencies and packs are reported.
    std::erase_if(rewards, [](const Reward& reward) { return SumRewards({&reward, 1}).empty(); });
    const int packs = RewardUtils::GetNumPackToOpen(rewards, uncounted);
    if (packs > 0) Bus().Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = packs});
    grant();
    Bus().Send(CommitSaveTransactionRequest(this));
    if (uncounted == 0) StopWaiting();
}

void RewardClaim::OnUpdate() {
    if (!isWaiting) return;
    secondsWaited += Application::Current().GetClock().DeltaTime();
    if (secondsWaited < Patience) return;
    DEV_LOG_WARNING(this, Format("{0} of the rewards of {1} weren't counted in time", uncounted, source));
    StopWaiting();
}

void RewardClaim::StopWaiting() {
    // Clearing the flag first makes a second call harmless, for instance when the last report came
    // during grant() and Grant then finds uncounted at 0. The callback is moved out before it
    // runs, so it may start another Grant.
    if (std::exchange(isWaiting, false)) std::exchange(onCounted, nullptr)();
}

}  // namespace Velmora
