#pragma once

#include <type_traits>

namespace Velmora {

// An enumeration whose values are combined with |. Say so beside it, before anything uses it:
//     template <> inline constexpr bool isFlags<Sides> = true;
template <class Enum>
inline constexpr bool isFlags = false;

template <class Enum>
concept Flags = std::is_enum_v<Enum> && isFlags<Enum>;

template <Flags Enum>
constexpr Enum operator|(Enum a, Enum b) {
    using Bits = std::underlying_type_t<Enum>;
    return static_cast<Enum>(static_cast<Bits>(a) | static_cast<Bits>(b));
}
template <Flags Enum>
constexpr Enum operator&(Enum a, Enum b) {
    using Bits = std::underlying_type_t<Enum>;
    return static_cast<Enum>(static_cast<Bits>(a) & static_cast<Bits>(b));
}

// Whether the status has any of the other flags, or all of them.
template <Flags Enum>
constexpr bool HasEither(Enum status, Enum other) {
    return (status & other) != Enum();
}
template <Flags Enum>
constexpr bool HasBoth(Enum status, Enum other) {
    return (status & other) == other;
}

template <Flags Enum>
constexpr void Add(Enum& status, Enum other) {
    status = status | other;
}
template <Flags Enum>
constexpr void Remove(Enum& status, Enum other) {
    using Bits = std::underlying_type_t<Enum>;
    status = static_cast<Enum>(static_cast<Bits>(status) & static_cast<Bits>(~static_cast<Bits>(other)));
}

}  // namespace Velmora
