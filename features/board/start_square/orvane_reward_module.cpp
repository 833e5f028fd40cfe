#include "features/board/start_square/orvane_reward_module.h"

#include "core/util/random_choice.h"

namespace Velmora {

std::pair<UniqueId, UniqueId> OrvaneRewardModuleV2::GetDailyReward() const {
    std::vector<int> weights;
    for (const auto& row : orvaneRewardInfosV2) weights.push_back(row->weight);
    const auto& row = *orvaneRewardInfosV2.at(GetRandomWeightedIndex(SharedRandom(), weights));
    return {row.RewardUniqueIdT(), row.AlternateRewardUniqueIdT()};
}

}  // namespace Velmora
