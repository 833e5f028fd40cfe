#pragma once

#include "engine/maths/vector.h"

namespace Velmora {

// A rectangle by its lower corner and its size, which may be negative.
struct Rect {
    Vector2 position{0, 0};
    Vector2 size{0, 0};

    Vector2 Min() const { return glm::min(position, position + size); }
    Vector2 Max() const { return glm::max(position, position + size); }
    Vector2 Center() const { return position + size * 0.5f; }
    bool Contains(const Vector2& point) const {
        const Vector2 low = Min(), high = Max();
        return point.x >= low.x && point.y >= low.y && point.x < high.x && point.y < high.y;
    }
    // Rectangles that only touch don't overlap.
    bool Overlaps(const Rect& other) const {
        return glm::all(glm::lessThan(Min(), other.Max())) && glm::all(glm::lessThan(other.Min(), Max()));
    }
    bool operator==(const Rect&) const = default;
};

// With a margin on all sides.
inline Rect Grown(const Rect& rect, float margin) {
    return {rect.position - margin, rect.size + 2 * margin};
}

// An upright box by its centre and half its size.
struct Bounds {
    Vector3 center{0, 0, 0};
    Vector3 extents{0, 0, 0};

    static Bounds FromCorners(const Vector3& low, const Vector3& high) {
        return {(low + high) * 0.5f, (high - low) * 0.5f};
    }
    Vector3 Min() const { return center - extents; }
    Vector3 Max() const { return center + extents; }
    Vector3 Size() const { return extents * 2.0f; }

    void Include(const Vector3& point) {
        *this = FromCorners(glm::min(Min(), point), glm::max(Max(), point));
    }
    void Include(const Bounds& other) {
        *this = FromCorners(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
    }
    void Grow(float size) { extents += Vector3(size * 0.5f); }
    Vector3 ClosestPoint(const Vector3& point) const { return glm::clamp(point, Min(), Max()); }
    bool Contains(const Vector3& point) const { return ClosestPoint(point) == point; }
    // Boxes that only touch intersect too.
    bool Intersects(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(Min(), other.Max())) &&
               glm::all(glm::greaterThanEqual(Max(), other.Min()));
    }
    bool operator==(const Bounds&) const = default;
};

struct Ray {
    Vector3 origin{0, 0, 0};
    Vector3 direction{0, 0, 1};  // of length 1

    Vector3 At(float distance) const { return origin + direction * distance; }
};

// All points p with dot(normal, p) + distance = 0.
struct Plane {
    Vector3 normal{0, 1, 0};
    float distance = 0;

    static Plane Through(const Vector3& point, const Vector3& normal) {
        return {normal, -glm::dot(normal, point)};
    }

    // Where a ray meets the plane, as a distance along it. False when it runs alongside or points away.
    bool Raycast(const Ray& ray, float& hit) const {
        const float speed = glm::dot(normal, ray.direction);
        if (std::abs(speed) < 1e-6f) return false;
        hit = -(glm::dot(normal, ray.origin) + distance) / speed;
        return hit >= 0;
    }
};

}  // namespace Velmora
