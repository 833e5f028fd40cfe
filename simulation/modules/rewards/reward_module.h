#pragma once

#include "engine/base/flags.h"
#include "engine/base/ordered_map.h"
#include "messages/rewards.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct BasicInfos;
struct PackedContent;

// A module that has a share in what its entity gives.
class IRewardGenerator {
public:
    virtual ~IRewardGenerator() = default;
    virtual void FillRewardContent(IRewardContainer& container) = 0;
};

enum class RewardOption {
    Nothing = 0,
    CanBeEmpty = 1,
    NeedPackedContentInfos = 2  // also joins the BasicInfos of what is given
};
template <>
inline constexpr bool isFlags<RewardOption> = true;

// The fixed rewards of a mission, a pack, an ad or a bundle.
class RewardModule final : public Module, public IRewardGenerator {
public:
    explicit RewardModule(RewardOption options = RewardOption::Nothing) : options(options) {}

    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;
    void FillRewardContent(IRewardContainer& container) override { container.AddRewards(Rewards()); }

    const std::vector<Reward>& Rewards() const { return rewardBucket.Content(); }
    const TableRows<PackedContent>& GetPackedContent() const { return rewardContent; }
    const OrderedMap<UniqueId, TableRow<BasicInfos>>& CardBasicInfos() const { return cardBasicInfos; }

    // All that the entity gives: for a card pack the fixed rewards and a fresh draw.
    std::vector<Reward> BuildRewards() const;
    // The same, ready to be sent. StoreAvailableRewardRequest is the container that is answered.
    template <class TContainer = StoreAvailableRewardDirect>
    TContainer GetRewardRequest() const {
        TContainer container;
        Fill(container);
        return container;
    }

private:
    void Fill(IRewardContainer& container) const;

    const RewardOption options;
    TableRows<PackedContent> rewardContent;
    TableRows<BasicInfos> rewardInfos;
    RewardBucket rewardBucket;
    OrderedMap<UniqueId, TableRow<BasicInfos>> cardBasicInfos;
};

namespace RewardUtils {

// Returns how many packs there are among the rewards. Adds to the counter how many RewardProcessedMessages
// they will cause: one for each pack and one for each other reward.
int GetNumPackToOpen(std::span<const Reward> rewards, int& numRewardsToProcess);
int GetNumPackToOpen(const RewardModule& rewardModule, int& numRewardsToProcess);

}  // namespace RewardUtils

}  // namespace Velmora
