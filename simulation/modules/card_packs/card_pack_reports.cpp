/*
 * Turns the counts of many openings into averages, and merges the three lists of one opening into
 * a single one.
 */
#include "simulation/modules/card_packs/card_pack_reports.h"

#include <algorithm>

namespace Velmora {

void CardPackOddsReport::AverageOccurrences() {
    const auto average = [this](auto& counters) {
        // A reward counted 30 times in 120 openings ends at 0.25. A second call would divide again
        // and append every reward twice.
        for (auto& counter : counters) counter.second /= static_cast<float>(iterations);
    };
    average(rewardCounters);
    average(rarityCounters);
    average(categoryCounters);
    for (const auto& [rewardId, value] : rewardCounters) rewards.push_back({rewardId, value});
    std::ranges::stable_sort(rewards, std::greater(), &RewardOccurrence::value);
}

std::vector<Reward> CardPackGenerationReport::TotalProceduralRewards() const {
    IRewardContainer merged;
    merged.AddRewards(rarityGuaranteedRewards);
    merged.AddRewards(categoryGuaranteedRewards);
    merged.AddRewards(fillerRewards);
    merged.Build();
    return merged.Rewards();
}

}  // namespace Velmora
