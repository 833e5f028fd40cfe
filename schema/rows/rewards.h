#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

struct CopyPerRarityData;
struct RewardPerBracketRank;

struct RankReward {
    UniqueId id;
    std::uint64_t quantity = 0;
};

// Quantity of a reward that grows with the city. Without a multiplier it stays as it is.
std::uint64_t ScaledQuantity(std::uint64_t quantity, float multiplier);

// Quantity of a card of the coffer wheel: it rounds where other rewards truncate, and signs don't matter.
std::uint64_t CofferQuantity(std::uint64_t quantity, float multiplier);

// The filled reward slots of a final position, in their order.
std::vector<RankReward> RewardsOf(const RewardPerBracketRank& row);

// Fewest and most copies of a card drawn for a rarity, given as its number of stars.
std::pair<int, int> CopiesOf(const CopyPerRarityData& row, int stars);

}  // namespace Velmora
