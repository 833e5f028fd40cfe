#pragma once

#if VELMORA_DEVELOPER

#include <span>

#include "engine/maths/color.h"
#include "engine/space/space.h"

// Draws what a ray or a box does in the world. Call these through DEV_ONLY.
namespace Velmora::DebugHelper {

// Up to the nearest hit in the colour, then on past the farthest one in grey.
void DrawDebugRay(const Ray& ray, std::span<const RaycastHit> hits, const Color& color, float duration);
void DrawDebugRay(const Ray& ray, const RaycastHit& hit, const Color& color, float duration);
void DrawDebugRay(const Ray& ray, const Color& color, float duration);
void DrawCrossAtPosition(const Vector3& position, const Color& color, float yRotation, float yOffset,
                         float duration);
void DrawBox(const Vector3& position, const Quaternion& rotation, const Vector3& extents, const Color& color,
             float duration);

}  // namespace Velmora::DebugHelper

#endif
