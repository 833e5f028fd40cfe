/*
 * Draws one row of a day's candidates by weight, leaving out those that cannot be given.
 */
#include "features/board/start_square/orvane_reward_module.h"

#include "core/util/random_choice.h"

namespace Velmora {

std::pair<UniqueId, UniqueId> OrvaneRewardModuleV2::GetDailyReward(
    const std::function<bool(const UniqueId&)>& exists) const {
    std::vector<std::pair<UniqueId, UniqueId>> rewards;
    std::vector<int> weights;
    for (const auto& row : orvaneRewardInfosV2) {
        // The two ids are drawn as a pair, so one missing reward rules out the whole row. Rewards
        // and weights grow together, which keeps their indices matched.
        if (!exists(row->RewardUniqueIdT()) || !exists(row->AlternateRewardUniqueIdT())) continue;
        rewards.emplace_back(row->RewardUniqueIdT(), row->AlternateRewardUniqueIdT());
        weights.push_back(row->weight);
    }
    // The empty pair tells DrawDay to try the day before.
    if (rewards.empty()) return {};
    return rewards[GetRandomWeightedIndex(SharedRandom(), weights)];
}

}  // namespace Velmora
