#pragma once

#include "engine/maths/vector.h"

namespace Velmora {

enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};

// The share of free space on the left, and above: 0, a half or 1.
inline Vector2 AlignmentShare(Alignment alignment) {
    const int place = static_cast<int>(alignment);
    return Vector2(place % 3, place / 3) * 0.5f;
}

// Distances from the four sides, in texts one number for all or [left, bottom, right, top].
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Edges&) const = default;
};

}  // namespace Velmora
