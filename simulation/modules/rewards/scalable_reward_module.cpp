/*
 * Computes rewards for a given city level from rows that hold either a fixed amount or a reference
 * to a table of amounts by level. Initialize sorts the amounts to their rows, GenerateRewards
 * fills a stored list, and GetRewardRequest packs that list for sending. The request is therefore
 * empty until GenerateRewards has run, and repeats its last result afterwards.
 */
#include "simulation/modules/rewards/scalable_reward_module.h"

#include <algorithm>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "schema/database/chance_drummet/currency_per_level.h"
#include "schema/database/scalable_reward_data.h"
#include "schema/rows/rewards.h"
#include "simulation/entities/equivalences.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

// The tag of the reward id decides: such an id names a table of amounts instead of the thing
// given.
bool IsByLevel(const ScalableRewardData& data) {
    return data.RewardUniqueIdT().Is(Tags::CurrencyPerLevel);
}

UniqueId RewardIdOf(CurrencyType::Enum type) {
    const UniqueId id = CurrencyEquivalence::ConvertToUniqueId(type);
    // An auction ticket is turned into soft currency even if it has an id of its own.
    if (!id.IsEmpty() && type != CurrencyType::AuctionTicket) return id;
    DebugTools::LogError(
        "[ScalableReward] - No handling exists for currency of type {0}, defaulting to soft currency",
        EnumName(type));
    return ConstsFilter::ResourceSoftCurrency;
}

}  // namespace

void ScalableRewardModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(rewardData);
    identifier.JoinBy<ScalableRewardData>(currencyPerLevel, &ScalableRewardData::RewardUniqueIdT,
                                          IdentifierStatus::Optional);
}

ModuleInitResult ScalableRewardModule::Initialize(const CompositeContent&) {
    for (const auto& data : rewardData) {
        Entry& entry = scalableRewardData.emplace_back(Entry{data, {}});
        for (const auto& row : currencyPerLevel) {
            // The join brings the amounts of all reward rows together, so each entry picks out its
            // own.
            if (row->UniqueIdT().Match(data->RewardUniqueIdT()).IsEqual()) entry.levels.push_back(row);
        }
        // This guarantees at least one amount, which RewardOf relies on when it falls back to the
        // first.
        if (IsByLevel(*data) && entry.levels.empty()) {
            return ModuleInitResult::Failure(Format("{0} has no amounts", data->rewardUniqueId));
        }
    }
    return true;
}

const std::vector<Reward>& ScalableRewardModule::GenerateRewards(int cityLevel) {
    // The returned reference is to this same list, so the next call overwrites what an earlier
    // caller still holds.
    generatedRewards.clear();
    for (const Entry& entry : scalableRewardData) generatedRewards.push_back(RewardOf(entry, cityLevel));
    return generatedRewards;
}

Reward ScalableRewardModule::RewardOf(const Entry& entry, int cityLevel) const {
    const ScalableRewardData& data = *entry.data;
    // A fixed amount ignores the city level; only the multiplier changes it.
    if (!IsByLevel(data)) return {data.RewardUniqueIdT(), ScaledQuantity(data.value, data.multiplier)};

    auto row = std::ranges::find_if(entry.levels, [&](const auto& candidate) {
        // Both ends belong to the range, and where ranges overlap the first row wins.
        return candidate->cityLevelMin <= cityLevel && cityLevel <= candidate->cityLevelMax;
    });
    if (row == entry.levels.end()) {
        DebugTools::LogError(
            "{0} do not have a value for the level target: {1}. Return first value stored (quantity) instead",
            Owner().ContentId(), cityLevel);
        // With ranges 1 to 5 and 6 to 10, a city of level 12 gets the amount of the first row.
        row = entry.levels.begin();
    }
    return {RewardIdOf((*row)->type), ScaledQuantity((*row)->quantity, data.multiplier)};
}

StoreAvailableRewardDirect ScalableRewardModule::GetRewardRequest() const {
    return RewardContainerOf<StoreAvailableRewardDirect>(Owner().ContentId(), generatedRewards);
}

}  // namespace Velmora
