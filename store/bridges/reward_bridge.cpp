/*
 * Hands rewards over to the game and reports the outcome; without a connector every entry is
 * reported as failed.
 */
#include "store/bridges/reward_bridge.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

void RewardBridge::SendOpenCardPackMessage(const std::string& cardPackId) {
    if (bridgeConnector) bridgeConnector->SendOpenCardPackMessage(cardPackId);
}

void RewardBridge::SendPackedRewardSynchronous(const PackedReward& rewards, OnPackedRewardSent done) {
    if (!bridgeConnector) return SafeInvoke(done, PackedRewardOutcome{.failed = rewards.Rewards()});
    // The first answer takes done out of this shared slot, so a second one can't report the same
    // rewards again.
    const auto once = std::make_shared<OnPackedRewardSent>(std::move(done));
    bridgeConnector->SendPackedReward(rewards, [once](const PackedRewardOutcome& outcome) {
        SafeInvoke(std::exchange(*once, {}), outcome);
    });
}

}  // namespace Velmora
