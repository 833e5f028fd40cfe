/*
 * Collects fixed rewards from table rows into a bucket at initialization and, on request, gathers
 * everything the entity gives. Rewards covers this module alone, while BuildRewards and
 * GetRewardRequest ask each IRewardGenerator of the owner.
 */
#include "simulation/modules/rewards/reward_module.h"

#include "core/ids/unique_id.h"
#include "schema/database/basic_infos.h"
#include "schema/database/packed_content.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void RewardModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(rewardContent, IdentifierStatus::Optional);
    // Without this option rewardInfos stays empty, and so does CardBasicInfos.
    if (HasEither(options, RewardOption::NeedPackedContentInfos)) {
        identifier.JoinBy<PackedContent>(rewardInfos, &PackedContent::CardUniqueIdT,
                                         IdentifierStatus::Optional);
    }
}

ModuleInitResult RewardModule::Initialize(const CompositeContent&) {
    if (rewardContent.empty() && !HasEither(options, RewardOption::CanBeEmpty)) {
        return ModuleInitResult::Failure("There is nothing to give");
    }
    for (const auto& row : rewardContent) {
        const UniqueId id = row->CardUniqueIdT();
        rewardBucket.Add(id, static_cast<std::uint32_t>(row->quantity));
        for (const auto& info : rewardInfos) {
            // If a card occurs in several rows, the first entry stays.
            if (info->UniqueIdT() == id) cardBasicInfos.try_emplace(id, info);
        }
    }
    rewardBucket.Build();
    return true;
}

void RewardModule::Fill(IRewardContainer& container) const {
    container.Prepare(Owner().ContentId());
    // This module is a generator too, so its own fixed rewards arrive through this loop and must
    // not be added separately. Prepare has to come before it and Build after it.
    for (auto* generator : Owner().GetAllModulesFromAny<IRewardGenerator>()) {
        generator->FillRewardContent(container);
    }
    container.Build();
}

std::vector<Reward> RewardModule::BuildRewards() const {
    return GetRewardRequest<IRewardContainer>().Rewards();
}

namespace RewardUtils {

// A reward of 3 packs and one of 500 coins return 3 and raise the counter by 4. The counter is not
// reset, so the caller must set its start value.
int GetNumPackToOpen(std::span<const Reward> rewards, int& numRewardsToProcess) {
    int total = 0;
    for (const Reward& reward : rewards) {
        const bool isPack = reward.id.Is(Tags::Pack);
        const int packs = isPack ? static_cast<int>(reward.value) : 0;
        total += packs;
        numRewardsToProcess += isPack ? packs : 1;
    }
    return total;
}

int GetNumPackToOpen(const RewardModule& rewardModule, int& numRewardsToProcess) {
    return GetNumPackToOpen(rewardModule.Rewards(), numRewardsToProcess);
}

}  // namespace RewardUtils

}  // namespace Velmora
