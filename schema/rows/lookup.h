#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <vector>

namespace Velmora {

// The value of a level in a list whose first entry belongs to level 1. Beyond the end the last entry holds,
// so a list can be shorter than the levels it serves; an empty list gives 0.
template <class Value>
Value AtLevel(const std::vector<Value>& list, std::integral auto level) {
    if (list.empty()) return {};
    auto last = static_cast<std::int64_t>(list.size());
    return list[std::clamp<std::int64_t>(level, 1, last) - 1];
}

// The first row whose range holds the value, both bounds included; null when none does. Rows are pointers of
// any kind: FirstHolding(level, rows, &CurrencyPerLevel::cityLevelMin, &CurrencyPerLevel::cityLevelMax).
template <class Pointers, class Bound>
auto FirstHolding(std::int64_t value, const Pointers& rows, Bound min, Bound max) ->
    typename Pointers::value_type {
    for (const auto& row : rows)
        if ((*row).*min <= value && value <= (*row).*max) return row;
    return nullptr;
}

}  // namespace Velmora
