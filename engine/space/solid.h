#pragma once

#include "engine/maths/shapes.h"

namespace Velmora {

// The shape of every collider in the world: a box whose surface is pushed outwards by a radius. A box has no
// radius, a capsule is a line with one, and a sphere a point with one.
struct Solid {
    Vector3 center{0, 0, 0};
    Quaternion rotation = NoRotation;
    Vector3 extents{0, 0, 0};  // half the size; a rounded solid has only a height
    float radius = 0;

    Bounds GetBounds() const;

    // Where a ray comes in, as a distance along it, with the surface's direction there. A ray that starts
    // inside misses.
    bool Raycast(const Ray& ray, float& distance, Vector3& normal) const;

    // Whether two solids share some space. Those that only touch don't: a building on the last row of its lot
    // hasn't come to the next one.
    bool Overlaps(const Solid& other) const;
};

}  // namespace Velmora
