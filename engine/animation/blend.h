#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>

#include "engine/maths/color.h"
#include "engine/maths/vector.h"

namespace Velmora {

// The value at a share of the way from one to another. Shares outside 0 to 1 overshoot. The caller takes `to`
// itself at share 1, where rounding could miss it.

inline float Blend(float from, float to, float share) {
    return from + (to - from) * share;
}
inline double Blend(double from, double to, float share) {
    return from + (to - from) * share;
}
inline Vector2 Blend(const Vector2& from, const Vector2& to, float share) {
    return from + (to - from) * share;
}
inline Vector3 Blend(const Vector3& from, const Vector3& to, float share) {
    return from + (to - from) * share;
}
inline Vector4 Blend(const Vector4& from, const Vector4& to, float share) {
    return from + (to - from) * share;
}
inline Color Blend(const Color& from, const Color& to, float share) {
    return Lerp(from, to, share);
}
inline Quaternion Blend(const Quaternion& from, const Quaternion& to, float share) {
    return glm::slerp(from, to, share);  // the shorter way round
}

// Whole numbers of any size: the distance is taken unsigned, so it can't overflow, and an overshoot stops at
// the type's limits.
template <std::integral T>
T Blend(T from, T to, float share) {
    using Unsigned = std::make_unsigned_t<T>;
    using Limits = std::numeric_limits<T>;
    const bool up = (to > from) == (share > 0);
    const Unsigned distance = to > from ? Unsigned(to) - Unsigned(from) : Unsigned(from) - Unsigned(to);
    const Unsigned room =
        up ? Unsigned(Limits::max()) - Unsigned(from) : Unsigned(from) - Unsigned(Limits::min());
    const double way = std::nearbyint(static_cast<double>(distance) * std::abs(static_cast<double>(share)));
    const Unsigned steps = way >= static_cast<double>(room) ? room : static_cast<Unsigned>(way);
    return static_cast<T>(up ? Unsigned(from) + steps : Unsigned(from) - steps);
}

}  // namespace Velmora
