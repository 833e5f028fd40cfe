/*
 * Answers where a ray enters a solid and whether two solids overlap. Both work on the core, a box,
 * a line or a point, and treat the radius as a distance from it. Rays are first brought into the
 * solid's own frame, where a box lies along the axes and a capsule's line along y. For overlaps
 * the radius decides between a search for the smallest distance and a test of directions.
 */
#include "engine/space/solid.h"

namespace Velmora {

namespace {

constexpr float Tolerance = 0.001f;  // what two solids may share and still only touch

// Cuts the ray at the three pairs of sides: it is inside from the latest entry to the earliest
// exit. From x = -5 along x, a box with extents of 1 is entered at 4 and left at 6. Distance and
// normal are also written on a miss, so they count only after true.
bool RaycastBox(const Ray& ray, const Vector3& extents, float& distance, Vector3& normal) {
    float enter = -std::numeric_limits<float>::infinity(), leave = -enter;
    for (int axis = 0; axis < 3; ++axis) {
        const float start = ray.origin[axis], speed = ray.direction[axis];
        // A ray along a pair of sides never crosses them: it lies between them all the way or
        // misses the box.
        if (std::abs(speed) < 1e-9f) {
            if (std::abs(start) > extents[axis]) return false;
            continue;
        }
        const float side = speed > 0 ? -extents[axis] : extents[axis];
        const float in = (side - start) / speed, out = (-side - start) / speed;
        if (in > enter) {
            enter = in;
            normal = Vector3(0);
            normal[axis] = speed > 0 ? -1.0f : 1.0f;
        }
        leave = std::min(leave, out);
    }
    distance = enter;
    // A negative entry means that the ray starts inside or that the box is behind it.
    return enter >= 0 && enter <= leave;
}

// The first of the two places where start + t * direction is as far from the origin as the radius.
template <class Vector>
float EnterRound(const Vector& start, const Vector& direction, float radius) {
    // Solves a * t * t + 2 * b * t + c = 0. A negative result means no entry ahead; -1 also stands
    // for a ray that passes by or has no length here, such as an upright one seen from above.
    const float a = glm::dot(direction, direction), b = glm::dot(start, direction);
    const float root = b * b - a * (glm::dot(start, start) - radius * radius);
    return a < 1e-12f || root < 0 ? -1.0f : (-b - std::sqrt(root)) / a;
}

bool RaycastCapsule(const Ray& ray, float extent, float radius, float& distance, Vector3& normal) {
    const auto nearestInside = [&](const Vector3& point) {
        return Vector3(0, std::clamp(point.y, -extent, extent), 0);
    };
    if (glm::distance(ray.origin, nearestInside(ray.origin)) < radius) return false;

    distance = std::numeric_limits<float>::infinity();
    const float side =
        EnterRound(Vector2(ray.origin.x, ray.origin.z), Vector2(ray.direction.x, ray.direction.z), radius);
    // The side belongs to an endless cylinder, so a place beyond the line's ends doesn't count.
    // With extent and radius 0.5, a ray from x = -3 at height 0.8 meets the cylinder at 2.5, but
    // is taken from the upper cap at 2.6.
    if (side >= 0 && std::abs(ray.At(side).y) <= extent) distance = side;
    for (const float end : {-extent, extent}) {
        const float cap = EnterRound(ray.origin - Vector3(0, end, 0), ray.direction, radius);
        if (cap >= 0) distance = std::min(distance, cap);
    }
    if (std::isinf(distance)) return false;
    const Vector3 point = ray.At(distance);
    // The point is one radius away from the middle line, so the division gives a length of 1.
    normal = (point - nearestInside(point)) / radius;
    return true;
}

// Two boxes are apart when they are apart along a direction of one of them, or across an edge of each.
bool BoxesOverlap(const Solid& a, const Solid& b) {
    const glm::mat3 axesA = glm::mat3_cast(a.rotation), axesB = glm::mat3_cast(b.rotation);
    const Vector3 between = b.center - a.center;
    const auto apart = [&](const Vector3& direction) {
        const float length = glm::length(direction);
        if (length < 1e-4f) return false;  // parallel edges
        float reach = 0;
        for (int i = 0; i < 3; ++i) {
            reach += a.extents[i] * std::abs(glm::dot(axesA[i], direction));
            reach += b.extents[i] * std::abs(glm::dot(axesB[i], direction));
        }
        // Crossed edges give directions shorter than 1. Both projections shrink with them, so the
        // tolerance has to as well.
        return std::abs(glm::dot(between, direction)) >= reach - Tolerance * length;
    };
    // Fifteen directions at most: three of each box and nine pairs of edges. One that separates
    // the boxes is enough to stop.
    for (int i = 0; i < 3; ++i) {
        if (apart(axesA[i]) || apart(axesB[i])) return false;
        for (int j = 0; j < 3; ++j) {
            if (apart(glm::cross(axesA[i], axesB[j]))) return false;
        }
    }
    return true;
}

// How far the middle line of a rounded solid stays away from the core of another.
float DistanceToCore(const Solid& rounded, const Solid& other) {
    // In the other's frame its core lies along the axes around the origin, so clamping a point
    // gives the nearest place in it, whether the core is a box, a line or a point.
    const Quaternion toOther = glm::inverse(other.rotation);
    const Vector3 middle = toOther * (rounded.center - other.center);
    const Vector3 half = toOther * (rounded.rotation * Vector3(0, rounded.extents.y, 0));
    const auto gapAt = [&](float place) {
        const Vector3 point = middle + half * place;
        return point - glm::clamp(point, -other.extents, other.extents);
    };
    // The distance has one lowest place along the line: halve towards it.
    float low = -1, high = 1;
    // Where the gap points along the line, the distance is growing and the lowest place lies
    // before. 24 halvings narrow a width of 2 to about a ten-millionth.
    for (int i = 0; i < 24; ++i) {
        const float place = (low + high) / 2;
        (glm::dot(gapAt(place), half) > 0 ? high : low) = place;
    }
    return glm::length(gapAt((low + high) / 2));
}

}  // namespace

Bounds Solid::GetBounds() const {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    Vector3 reach(radius);
    // Each turned axis adds its share: extents of 1 in x and z, turned by 45 degrees about y,
    // reach about 1.41 in both.
    for (int i = 0; i < 3; ++i) reach += glm::abs(axes[i]) * extents[i];
    return {center, reach};
}

bool Solid::Raycast(const Ray& ray, float& distance, Vector3& normal) const {
    const Quaternion toLocal = glm::inverse(rotation);
    // Only turned and shifted, never scaled, so a distance found here is valid in the world too.
    const Ray local{toLocal * (ray.origin - center), toLocal * ray.direction};
    const bool hit = radius > 0 ? RaycastCapsule(local, extents.y, radius, distance, normal)
                                : RaycastBox(local, extents, distance, normal);
    if (hit) normal = rotation * normal;
    return hit;
}

bool Solid::Overlaps(const Solid& other) const {
    // Two spheres with a radius of 0.5 whose centers are 1 apart only touch, as 1 isn't below
    // 0.999.
    if (radius > 0) return DistanceToCore(*this, other) < radius + other.radius - Tolerance;
    // Swapping puts the rounded solid first, so the second call ends in the line above.
    return other.radius > 0 ? other.Overlaps(*this) : BoxesOverlap(*this, other);
}

}  // namespace Velmora
