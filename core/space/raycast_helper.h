#pragma once

#include <vector>

#include "engine/space/space.h"

namespace Velmora {

// A ray with the nearest hit on every layer.
struct RaycastInfo {
    Ray ray;
    std::vector<RaycastHit> hits;  // by the number of the layer

    const RaycastHit& operator[](int layer) const;  // throws an IndexError for a layer that has no place here
};

// From a hit on the ground, which may be uneven, to the point where the ray passes a height: the given one,
// or that of the object that was hit. The main layer wins over the other one, even if that was hit earlier.
// False without a hit, or when the ray runs level; the position is that of the hit then.
namespace RaycastHelper {

bool GetGroundPosition(const RaycastInfo& raycastInfo, int mainLayer, int fallbackLayer,
                       Vector3& groundPosition);
bool GetGroundPosition(float groundHeight, const RaycastInfo& raycastInfo, int mainLayer, int fallbackLayer,
                       Vector3& groundPosition);
bool GetGroundPosition(const Ray& ray, const RaycastHit& hit, Vector3& groundPosition);
bool GetGroundPosition(float groundHeight, const Ray& ray, const RaycastHit& hit, Vector3& groundPosition);

}  // namespace RaycastHelper

}  // namespace Velmora
