#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

class RewardService;
class RewardServiceProvider;

// The collect requests for one container, by the provider that fills them.
using CollectionMessages = OrderedMap<const RewardServiceProvider*, std::shared_ptr<CollectRewardRequest>>;

// Knows one kind of reward, and the request that takes it to its keeper.
class RewardServiceProvider : public ProviderFor<RewardService, RewardServiceProvider> {
public:
    int Priority() const override { return 0; }
    // False has the container stored until a GrantAvailableReward names its source.
    virtual bool ShouldRewardImmediately(const IRewardContainer& container) const { return true; }
    // Returns whether it takes the reward.
    virtual bool IdentifyAndPack(CollectionMessages& messages, const Reward& reward, const UniqueId& source);

protected:
    virtual bool IsRelevant(const Reward& reward) const = 0;
    // A new, empty request. nullptr for rewards that are taken and dropped.
    virtual std::shared_ptr<CollectRewardRequest> GetCollectedRewardMessage() const = 0;
};

// The one road by which rewards reach the player. Each reward of a container goes to the first provider that
// takes it. One container is awarded in a frame.
class RewardService : public ServiceCommunicatorBehaviour<RewardService, RewardServiceProvider> {
public:
    struct Container {
        IRewardContainer content;
        std::shared_ptr<const StoreAvailableRewardRequest> request;  // none when nobody waits for the result
        bool isSynchronous = false;
    };
    const OrderedMap<UniqueId, Container>& StoredRewards() const { return storedRewards; }

    void OnUpdate() override;

private:
    // Gathers the failures of one container until all its collect requests are answered.
    struct CollectRewardFeedback {
        std::shared_ptr<const StoreAvailableRewardRequest> source;
        std::vector<Reward> failedRewards;
        std::size_t unanswered = 0;
    };

    void SetupCommunicatorCallback() override;
    void StoreAvailableReward(Container container, bool isUrgent);
    void AddPending(Container container, bool isUrgent);
    void OnRewardAvailableReward(const GrantAvailableReward& grant);
    void AwardNextPendingContainer();
    bool Pack(CollectionMessages& messages, const Reward& reward, const UniqueId& source);
    void OnCollectRewardResponse(const CollectRewardResponse& response);
    void Answer(const CollectRewardFeedback& feedback);

    std::deque<Container> pendingRewards;
    bool isAwardingPaused = false;
    OrderedMap<UniqueId, Container> storedRewards;  // by source
    OrderedMap<std::shared_ptr<const RequestMessage>, std::shared_ptr<CollectRewardFeedback>>
        feedbackResponseLookup;
};

}  // namespace Velmora
