#pragma once

#include "core/ids/unique_id.h"
#include "messages/missions.h"
#include "simulation/rewards/reward_service.h"

namespace Velmora {

// Has the reward service keep the rewards of a mission until the player claims them.
class RewardMissionServiceProvider final : public RewardServiceProvider {
public:
    bool ShouldRewardImmediately(const IRewardContainer& container) const override {
        return !container.RewardSource().Is(Tags::Mission);
    }

private:
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override {
        return Message::Create<MissionUnlockRewardRequest>();
    }
    bool IsRelevant(const Reward& reward) const override { return reward.id.Is(Tags::Mission); }
};

}  // namespace Velmora
