#pragma once

#include <vector>

#include "engine/base/error.h"
#include "engine/base/format.h"
#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

struct RewardOccurrence {
    UniqueId id;
    float value = 0;
};

// How often each reward, rarity and category comes out of a pack, on average for one opening.
class CardPackOddsReport {
public:
    static constexpr float PERCENTAGE = 100;

    CardPackOddsReport(const UniqueId& id, int iterations) : id(id), iterations(iterations) {}

    void IncrementRewardOccurrences(const UniqueId& rewardId) { ++rewardCounters[rewardId]; }
    void AverageOccurrences();  // once, after the last opening

    // The key's share of all counters.
    template <class Key>
    static float CalculatePercentage(const OrderedMap<Key, float>& counters, const Key& key) {
        if (!counters.contains(key)) {
            throw KeyError(Format("{0} is not part of the counters type supported by the dictionary", key));
        }
        float sum = 0;
        for (const auto& counter : counters) sum += counter.second;
        return counters.at(key) / sum * PERCENTAGE;
    }

    UniqueId id;
    int iterations;
    OrderedMap<Tag, float> categoryCounters;
    OrderedMap<Tag, float> rarityCounters;
    OrderedMap<UniqueId, float> rewardCounters;  // openings in which it came out, whatever its copies
    std::vector<RewardOccurrence> rewards;       // the same, most frequent first
};

// One opening, step by step.
struct CardPackGenerationReport {
    UniqueId id;
    std::vector<UniqueId> entities;  // the pool
    std::vector<Reward> rarityGuaranteedRewards;
    std::vector<Reward> categoryGuaranteedRewards;
    std::vector<Reward> fillerRewards;
    std::vector<Reward> scriptedRewards;  // the fixed ones
    std::vector<Reward> totalRewards;

    // The three kinds of draws, merged.
    std::vector<Reward> TotalProceduralRewards() const;
};

}  // namespace Velmora
