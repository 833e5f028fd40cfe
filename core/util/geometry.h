#pragma once

#include <vector>

#include "engine/maths/shapes.h"

namespace Velmora {

// Fewer and larger boxes in place of many.
namespace BoundsHelpers {

// On one axis, 0 to 2: do two boxes have the same span, or does one begin where the other ends?
bool MatchAxis(const Bounds& bound0, const Bounds& bound1, int axis);
bool IsTouching(const Bounds& bound0, const Bounds& bound1, int axis);
bool Contains(const Bounds& bound0, const Bounds& bound1);

// Joins boxes that share a whole face, so that the result covers exactly the same space.
void TryMergingBounds(std::vector<Bounds>& bounds);
// Joins overlapping boxes whose union is hardly larger than one of them: by no more than the skin.
void TrySimplifyBounds(std::vector<Bounds>& bounds, float encapsulateSkin);

}  // namespace BoundsHelpers

// Turning the cells of a grid around its origin, clockwise with y pointing up.
namespace VectorUtils {

Vector2Int Rotate90DegreeClockwise(const Vector2Int& cell);
Vector2Int RotateCell(const Vector2Int& cell, int degrees);

}  // namespace VectorUtils

// A flat box that keeps points inside.
struct BoundingBox2D {
    Vector2 min{0, 0};
    Vector2 max{0, 0};

    Vector2 Clamp(const Vector2& point) const;
    Vector3 Clamp(const Vector3& point) const;  // z stays
};

}  // namespace Velmora
