#pragma once

#include "engine/base/format.h"

// Long numbers made short enough for a developer page.
namespace Velmora::DebugExtensions {

// The lowest digits.
constexpr std::uint64_t Shorten(std::uint64_t value, int digits) {
    if (digits >= 20) return value;
    std::uint64_t power = 1;
    while (digits-- > 0) power *= 10;
    return value % power;
}

// With those digits set to zero.
constexpr std::uint64_t InverseShorten(std::uint64_t value, int digits) {
    return value - Shorten(value, digits);
}

inline std::string ToShortTimestamp(std::uint64_t value) {
    return Format("{0:00000}", Shorten(value, 5));
}

}  // namespace Velmora::DebugExtensions
