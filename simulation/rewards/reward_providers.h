#pragma once

#include "simulation/rewards/reward_service.h"

namespace Velmora {

// Drops the rewards of ads whose feature gives the reward itself.
class IgnorableAdRewardServiceProvider : public RewardServiceProvider {
    int Priority() const override { return -100; }
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override { return nullptr; }
};

class RewardResourceServiceProvider : public RewardServiceProvider {
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override;
};

class RewardSoftCurrencyExchangeServiceProvider : public RewardServiceProvider {
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override;
};

class RewardExperienceServiceProvider : public RewardServiceProvider {
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override;
};

// Tells missions and analytics of a pack when it hands it over, before it is opened.
class RewardPackServiceProvider : public RewardServiceProvider {
    bool IdentifyAndPack(CollectionMessages& messages, const Reward& reward, const UniqueId& source) override;
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override;
};

// Asked last. No scene places it: the card-pack service brings it along.
class RewardCardServiceProvider : public RewardServiceProvider {
public:
    void SetActiveCityId(const UniqueId& city) { activeCityId = city; }

private:
    int Priority() const override { return 100; }
    bool IsRelevant(const Reward& reward) const override;
    std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const override;

    UniqueId activeCityId;
};

}  // namespace Velmora
