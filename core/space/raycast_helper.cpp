/*
 * Follows a ray from its hit to the point where it passes a height. The overloads feed one
 * another: those with a RaycastInfo choose the hit, the one without a height takes it from the
 * object that was hit, and the last one calculates. That last one writes groundPosition before it
 * checks anything.
 */
#include "core/space/raycast_helper.h"

namespace Velmora {

const RaycastHit& RaycastInfo::operator[](int layer) const {
    if (layer < 0 || layer >= static_cast<int>(hits.size()))
        throw IndexError("There are no hits for layer " + std::to_string(layer));
    return hits[layer];
}

namespace RaycastHelper {

namespace {

const RaycastHit& Choose(const RaycastInfo& info, int mainLayer, int fallbackLayer) {
    // The fallback is looked up only after a miss on the main layer, so a bad number for it throws
    // only then.
    return info[mainLayer] ? info[mainLayer] : info[fallbackLayer];
}

}  // namespace

bool GetGroundPosition(const RaycastInfo& raycastInfo, int mainLayer, int fallbackLayer,
                       Vector3& groundPosition) {
    return GetGroundPosition(raycastInfo.ray, Choose(raycastInfo, mainLayer, fallbackLayer), groundPosition);
}

bool GetGroundPosition(float groundHeight, const RaycastInfo& raycastInfo, int mainLayer, int fallbackLayer,
                       Vector3& groundPosition) {
    return GetGroundPosition(groundHeight, raycastInfo.ray, Choose(raycastInfo, mainLayer, fallbackLayer),
                             groundPosition);
}

bool GetGroundPosition(const Ray& ray, const RaycastHit& hit, Vector3& groundPosition) {
    // Without a hit there is no collider to ask; the 0 has no effect, as the call below then
    // returns false.
    const float height = hit ? hit.collider->GetTransform().Position().y : 0;
    return GetGroundPosition(height, ray, hit, groundPosition);
}

bool GetGroundPosition(float groundHeight, const Ray& ray, const RaycastHit& hit, Vector3& groundPosition) {
    groundPosition = hit.point;
    const float fall = -ray.direction.y;
    if (!hit || std::abs(fall) < 1e-6f) return false;
    // From (-2, 2, 0) along (1, -1, 0) to height -3 it takes (2 + 3) / 1 = 5 steps, which gives
    // (3, -3, 0).
    groundPosition += ray.direction * (hit.point.y - groundHeight) / fall;
    return true;
}

}  // namespace RaycastHelper

}  // namespace Velmora
