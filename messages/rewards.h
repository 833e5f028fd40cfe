#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

// Something that the player is given: money, copies of a card, packs.
struct Reward {
    UniqueId id;
    std::uint64_t value = 0;  // how many

    std::string ToString() const;
    bool operator==(const Reward&) const = default;
};

// Merges rewards by id, in the order of their first addition.
class RewardBucket {
public:
    void Add(const UniqueId& rewardId, std::uint64_t quantity);
    void Build();  // what was added since the last Build or Clear becomes the content
    void Clear();
    const std::vector<Reward>& Content() const { return content; }

private:
    std::vector<Reward> content;
    std::vector<Reward> buffer;
};

// A batch of rewards and who grants it: Prepare, add, Build. RewardContainerOf does all three.
class IRewardContainer {
public:
    const UniqueId& RewardSource() const { return rewardSource; }
    const std::vector<Reward>& Rewards() const { return bucket.Content(); }

    void Prepare(const UniqueId& source);
    void AddReward(const UniqueId& rewardId, std::uint64_t quantity) { bucket.Add(rewardId, quantity); }
    void AddRewards(std::span<const Reward> rewards);
    void Build() { bucket.Build(); }

private:
    UniqueId rewardSource;
    RewardBucket bucket;
};

//   Send(RewardContainerOf<StoreAvailableRewardDirect>(giftId, {{ConstsFilter::ResourceHardCurrency, 5}}));
template <class TContainer>
TContainer RewardContainerOf(const UniqueId& source, const std::vector<Reward>& rewards) {
    TContainer container;
    container.Prepare(source);
    container.AddRewards(rewards);
    container.Build();
    return container;
}

// --- to the reward service ---

// Granted one container a frame, Synchronous ones at once. Those of missions wait for GrantAvailableReward.
struct StoreAvailableRewardDirect : DirectMessage, IRewardContainer {};

// The same, answered when everything has been granted or has failed.
struct StoreAvailableRewardResponse : ResponseMessage {
    UniqueId rewardSource;
    std::vector<Reward> failures;
};
struct StoreAvailableRewardRequest : RequestMessageFor<StoreAvailableRewardResponse>, IRewardContainer {
    bool rewardImmediately = false;  // before all that waits, and without waiting for a frame
};

struct GrantAvailableReward : DirectMessage {
    UniqueId rewardId;  // the source of a stored container
    bool grantImmediately = false;
};

// --- from the reward service to whoever keeps a kind of reward; each kind is a request of its own ---

struct CollectRewardResponse : ResponseMessage {
    std::vector<Reward> failedCollect;
};
struct CollectRewardRequest : RequestMessageFor<CollectRewardResponse> {
    std::vector<Reward> rewards;
    UniqueId source;
};

struct CollectResourceRewardRequest : CollectRewardRequest {};              // to the player
struct CollectSoftCurrencyExchangeRewardRequest : CollectRewardRequest {};  // to the shop
struct CollectExperienceRewardRequest : CollectRewardRequest {};            // the game keeps no experience
struct CollectCardRewardRequest : CollectRewardRequest {
    UniqueId inventoryId;
};
// Answered once for each pack.
struct CollectCardPackRewardRequest : CollectRewardRequest {};

// --- for the screens ---

// One reward of that source was granted or has failed, or one of its packs was opened.
struct RewardProcessedMessage : BroadcastMessage {
    UniqueId source;
};

// To be sent before packs are granted whose opening is to be shown.
struct PreloadCardPackOpeningCeremony : DirectMessage {
    int numPacksToOpen = 0;
};

// --- nobody sends these yet ---

struct NewAvailableReward : BroadcastMessage {
    UniqueId rewardId;
};
struct ProcessRewardResponse : ResponseMessage {
    std::vector<UniqueId> rewardFailed;
};
struct ProcessRewardRequest : RequestMessageFor<ProcessRewardResponse> {
    std::vector<Reward> resourceRewards;
};
struct ResourceRewardResponse : ProcessRewardResponse {};
struct ConstructionRewardResponse : ProcessRewardResponse {};

}  // namespace Velmora
