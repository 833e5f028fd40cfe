/*
 * Looks up a row of the RewardKinds table by id, currency or type. The first row that fits wins,
 * so the table's order decides between several, and RewardKind::None stands for no match.
 */
#include "simulation/entities/reward_kind.h"

#include <algorithm>

namespace Velmora {
namespace {

const RewardKind& FirstThat(auto fits) {
    const auto kind = std::ranges::find_if(RewardKinds, fits);
    return kind != std::end(RewardKinds) ? *kind : RewardKind::None;
}

}  // namespace

const RewardKind& RewardKindOf(const UniqueId& id) {
    return FirstThat([&](const RewardKind& kind) { return id.Is(UniqueId(kind.id)); });
}

const RewardKind& RewardKindOf(CurrencyType::Enum currency) {
    return FirstThat([&](const RewardKind& kind) {
        // Rows without a currency hold Nothing, so without this check a search for Nothing would
        // return the first of them instead of None.
        return currency != CurrencyType::Nothing && kind.currency == currency;
    });
}

const RewardKind& RewardKindOf(RewardType type) {
    return FirstThat([&](const RewardKind& kind) { return type != RewardType::None && kind.type == type; });
}

}  // namespace Velmora
