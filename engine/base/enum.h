#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/flags.h"

namespace Velmora {

// Names of the enumerators of an enum class, taken from the type itself. For .cpp files: each enumeration
// costs a little compile time.

// Enumerators outside of this range have no name; an enumeration may state a range of its own in the same
// way.
struct EnumRange {
    std::int64_t first;
    std::int64_t last;
};
template <class Enum>
inline constexpr EnumRange enumRange = {-16, 255};

namespace Detail {

struct Enumerator {
    std::int64_t value;
    std::string name;
};

class EnumTable {
public:
    // Reads the compiler's spelling of consecutive values, and of all single bits after them for flags.
    EnumTable(std::string_view spelled, std::int64_t first, std::string_view spelledBits);

    std::string Name(std::int64_t value) const;
    std::optional<std::int64_t> Parse(std::string_view text) const;

    std::vector<Enumerator> enumerators;  // ascending
    bool flags;
};

template <auto... values>
std::string_view SpelledValues() {
    return __PRETTY_FUNCTION__;
}

template <class Enum>
const EnumTable& TableOf() {
    using Number = std::underlying_type_t<Enum>;
    constexpr auto first = std::max<std::int64_t>(enumRange<Enum>.first, std::numeric_limits<Number>::min());
    constexpr auto last =
        sizeof(Number) < 8 ? std::min<std::int64_t>(enumRange<Enum>.last, std::numeric_limits<Number>::max())
                           : enumRange<Enum>.last;
    static const EnumTable table(
        []<std::size_t... i>(std::index_sequence<i...>) {
            return SpelledValues<static_cast<Enum>(first + static_cast<std::int64_t>(i))...>();
        }(std::make_index_sequence<last - first + 1>()),
        first,
        []<std::size_t... i>(std::index_sequence<i...>) {
            return SpelledValues<static_cast<Enum>(std::uint64_t{1} << i)...>();
        }(std::make_index_sequence<isFlags<Enum> ? sizeof(Number) * 8 : 0>()));
    return table;
}

}  // namespace Detail

// "Left"; for combined flags "Left, Right"; the number when the value has no name.
template <class Enum>
std::string EnumName(Enum value) {
    return Detail::TableOf<Enum>().Name(static_cast<std::int64_t>(value));
}

// Reads what EnumName writes for named values. Capitals count.
template <class Enum>
std::optional<Enum> EnumParse(std::string_view text) {
    const auto value = Detail::TableOf<Enum>().Parse(text);
    return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

// All named values in ascending order.
template <class Enum>
const std::vector<Enum>& EnumValues() {
    static const std::vector<Enum> values = [] {
        std::vector<Enum> result;
        for (const auto& [value, name] : Detail::TableOf<Enum>().enumerators)
            result.push_back(static_cast<Enum>(value));
        return result;
    }();
    return values;
}

}  // namespace Velmora
