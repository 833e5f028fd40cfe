/*
 * Works out reward quantities, the rewards of a rank and the range of card copies from table
 * values. Scaling runs in float, and numbers below the allowed least are raised before they are
 * returned.
 */
#include "schema/rows/rewards.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/rounding.h"
#include "schema/database/copy_per_rarity_data.h"
#include "schema/database/events/reward_per_bracket_rank.h"

namespace Velmora {
namespace {

// The tables were balanced in single precision.
float Single(std::uint64_t quantity) {
    // Above 2^24 whole numbers get lost: 16777217 becomes 16777216.
    return static_cast<float>(static_cast<double>(quantity));
}

}  // namespace

std::uint64_t ScaledQuantity(std::uint64_t quantity, float multiplier) {
    // 101 times 1.5 is 151.5 and gives 151.
    return Truncate<std::uint64_t>(Single(quantity) * (multiplier > 0 ? multiplier : 1));
}

std::uint64_t CofferQuantity(std::uint64_t quantity, float multiplier) {
    // A multiplier of 0 gives 0 here, not the unscaled quantity.
    return Round<std::uint64_t>(Single(quantity) * std::abs(multiplier));
}

std::vector<RankReward> RewardsOf(const RewardPerBracketRank& row) {
    std::vector<RankReward> rewards;
    auto add = [&](const UniqueId& id, std::int32_t quantity) {
        // A slot counts by its id, even with quantity 0. Negative quantities become 0 before the
        // cast, which would wrap them to huge numbers.
        if (id != UniqueId()) rewards.push_back({id, static_cast<std::uint64_t>(std::max(quantity, 0))});
    };
    add(row.Reward1UniqueIdT(), row.reward1Quantity);
    add(row.Reward2UniqueIdT(), row.reward2Quantity);
    add(row.Reward3UniqueIdT(), row.reward3Quantity);
    add(row.Reward4UniqueIdT(), row.reward4Quantity);
    return rewards;
}

std::pair<int, int> CopiesOf(const CopyPerRarityData& row, int stars) {
    auto range = [](int least, int most) {
        // The lower bound comes first, as the upper one depends on it: 0 and 0 give 1 to 1, 3 and
        // 2 give 3 to 3.
        least = std::max(least, 1);
        return std::pair(least, std::max(most, least));
    };
    switch (stars) {
        case 1:
            return range(row.rarity1Min, row.rarity1Max);
        case 2:
            return range(row.rarity2Min, row.rarity2Max);
        case 3:
            return range(row.rarity3Min, row.rarity3Max);
        case 4:
            return range(row.rarity4Min, row.rarity4Max);
        case 5:
            return range(row.rarity5Min, row.rarity5Max);
        default:
            return {1, 1};
    }
}

}  // namespace Velmora
