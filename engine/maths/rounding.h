#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace Velmora {

// Conversions to whole numbers that are defined for every input: what doesn't fit becomes the nearest value
// that does, and NaN becomes 0.

// Drops the fraction.
template <std::integral Whole, std::floating_point Real>
constexpr Whole Truncate(Real value) {
    using Limits = std::numeric_limits<Whole>;
    // The largest whole number may not exist as a float, but the power of two right above it does.
    constexpr Real end = static_cast<Real>(Limits::max() / 2 + 1) * 2;
    if (value != value) return 0;
    if (value >= end) return Limits::max();
    if (value <= static_cast<Real>(Limits::min())) return Limits::min();
    return static_cast<Whole>(value);
}

// Halves go to the even neighbour.
template <std::integral Whole, std::floating_point Real>
Whole Round(Real value) {
    return Truncate<Whole>(std::nearbyint(value));
}

}  // namespace Velmora
