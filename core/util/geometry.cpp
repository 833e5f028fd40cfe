/*
 * Merges boxes, turns grid cells and keeps points inside a flat box. The two merging functions
 * hand MergePairs a test for a pair, and it grows one box and erases the other in the caller's own
 * list until no pair passes. Their tests rest on the comparisons of single axes and on
 * containment.
 */
#include "core/util/geometry.h"

#include <cmath>
#include <limits>

#include "engine/base/error.h"
#include "engine/maths/rounding.h"

namespace Velmora {

namespace BoundsHelpers {

namespace {

bool Approximately(float a, float b) {
    // The tolerance grows with the values, to 0.001 at 1000. The small floor below lets two zeros
    // match, for which the strict comparison would otherwise fail.
    const float tolerance = 1e-6f * std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(tolerance, 8 * std::numeric_limits<float>::min());
}

void CheckAxis(int axis) {
    if (axis < 0 || axis > 2) throw IndexError("A box has the axes 0 to 2");
}

// Joins the first pair that fits, and looks from the start again, until none does.
template <class Condition>
void MergePairs(std::vector<Bounds>& bounds, Condition fits) {
    // Adding to i instead of subtracting from the size keeps an empty list from wrapping around.
    for (std::size_t i = 0; i + 1 < bounds.size();) {
        bool merged = false;
        for (std::size_t j = i + 1; j < bounds.size() && !merged; j++) {
            if (!fits(bounds[i], bounds[j])) continue;
            bounds[i].Include(bounds[j]);
            bounds.erase(bounds.begin() + static_cast<std::ptrdiff_t>(j));
            merged = true;
        }
        // The grown box may now fit one that was passed over before. Each merge shortens the list,
        // so this comes to an end.
        i = merged ? 0 : i + 1;
    }
}

}  // namespace

bool MatchAxis(const Bounds& bound0, const Bounds& bound1, int axis) {
    CheckAxis(axis);
    return Approximately(bound0.Min()[axis], bound1.Min()[axis]) &&
           Approximately(bound0.Max()[axis], bound1.Max()[axis]);
}

bool IsTouching(const Bounds& bound0, const Bounds& bound1, int axis) {
    CheckAxis(axis);
    return Approximately(bound0.Min()[axis], bound1.Max()[axis]) ||
           Approximately(bound0.Max()[axis], bound1.Min()[axis]);
}

bool Contains(const Bounds& bound0, const Bounds& bound1) {
    return bound0.Contains(bound1.Min()) && bound0.Contains(bound1.Max());
}

void TryMergingBounds(std::vector<Bounds>& bounds) {
    MergePairs(bounds, [](const Bounds& a, const Bounds& b) {
        // Two equal spans and a touch on the third axis make a shared face: boxes from 0 to 1 and
        // from 1 to 2 on x, alike on y and z, become one from 0 to 2.
        const bool x = MatchAxis(a, b, 0), y = MatchAxis(a, b, 1), z = MatchAxis(a, b, 2);
        return (x && y && IsTouching(a, b, 2)) || (z && y && IsTouching(a, b, 0)) ||
               (x && z && IsTouching(a, b, 1));
    });
}

void TrySimplifyBounds(std::vector<Bounds>& bounds, float encapsulateSkin) {
    MergePairs(bounds, [&](const Bounds& a, const Bounds& b) {
        // Without this, small boxes that lie apart could be joined across the gap when the skin is
        // large.
        if (!a.Intersects(b)) return false;
        Bounds both = a;
        both.Include(b);
        // A box inside the other is joined whatever the skin is.
        return Contains(a, b) || Contains(b, a) || glm::length(both.extents - a.extents) <= encapsulateSkin ||
               glm::length(both.extents - b.extents) <= encapsulateSkin;
    });
}

}  // namespace BoundsHelpers

namespace VectorUtils {

Vector2Int Rotate90DegreeClockwise(const Vector2Int& cell) {
    return {cell.y, -cell.x};
}

Vector2Int RotateCell(const Vector2Int& cell, int degrees) {
    const double angle = glm::radians(static_cast<double>(degrees));
    const double sine = std::sin(angle), cosine = std::cos(angle);
    // Rounding removes the tiny errors of sine and cosine at quarter turns. At other angles cells
    // can fall together: at 45 degrees (1, 0) and (2, 0) both land on (1, -1).
    return {Round<int>(cosine * cell.x + sine * cell.y), Round<int>(cosine * cell.y - sine * cell.x)};
}

}  // namespace VectorUtils

Vector2 BoundingBox2D::Clamp(const Vector2& point) const {
    return glm::clamp(point, min, max);
}
Vector3 BoundingBox2D::Clamp(const Vector3& point) const {
    return {Clamp(Vector2(point)), point.z};
}

}  // namespace Velmora
