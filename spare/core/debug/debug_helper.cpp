/*
 * Turns rays, crosses and boxes into line segments and hands each to the application's DebugLines
 * with its colour and duration. Where a ray has hits, the given colour runs up to the nearest and
 * grey shows the way beyond.
 */
#if VELMORA_DEVELOPER

#include "spare/core/debug/debug_helper.h"

#include "engine/app/application.h"
#include "engine/rendering/debug_lines.h"

namespace Velmora::DebugHelper {

namespace {

constexpr Color Grey{0.5f, 0.5f, 0.5f, 1};

void DrawLine(const Vector3& from, const Vector3& to, const Color& color, float duration) {
    Application::Current().Get<DebugLines>().Draw(from, to, color, duration);
}

}  // namespace

void DrawDebugRay(const Ray& ray, std::span<const RaycastHit> hits, const Color& color, float duration) {
    if (hits.empty()) return DrawDebugRay(ray, color, duration);
    // The hits may come in any order. With distances 7 and 4, the coloured line ends at 4 and the
    // grey one at 17, ten past the farthest.
    const auto [nearest, farthest] = std::ranges::minmax(hits, {}, &RaycastHit::distance);
    DrawLine(ray.origin, ray.At(nearest.distance), color, duration);
    DrawLine(ray.At(nearest.distance), ray.At(farthest.distance + 10), Grey, duration);
}

void DrawDebugRay(const Ray& ray, const RaycastHit& hit, const Color& color, float duration) {
    DrawLine(ray.origin, hit.point, color, duration);
    DrawLine(hit.point, hit.point + ray.direction * 10.0f, Grey, duration);
}

void DrawDebugRay(const Ray& ray, const Color& color, float duration) {
    DrawLine(ray.origin, ray.At(100), color, duration);
}

void DrawCrossAtPosition(const Vector3& position, const Color& color, float yRotation, float yOffset,
                         float duration) {
    const Vector3 center = position + Up * yOffset;
    for (const Vector3& axis : {Forward, Right}) {
        const Vector3 half = FromEuler({0, yRotation, 0}) * axis * 0.5f;
        DrawLine(center - half, center + half, color, duration);
    }
}

void DrawBox(const Vector3& position, const Quaternion& rotation, const Vector3& extents, const Color& color,
             float duration) {
    // Corners by number: one bit for each of depth, width and height.
    const auto corner = [&](int number) {
        // Extents are half sizes: with (1, 2, 3), corner 1 lies at (-1, -2, 3) from the centre
        // before the rotation.
        const Vector3 sides(number & 2 ? 1 : -1, number & 4 ? 1 : -1, number & 1 ? 1 : -1);
        return position + rotation * (sides * extents);
    };
    for (const int axis : {1, 2, 4}) {
        for (int from = 0; from < 8; ++from) {
            // Corners joined by an edge differ in one bit. Starting only where that bit is clear
            // draws each edge once: four for each of the three axes, twelve in all.
            if (!(from & axis)) DrawLine(corner(from), corner(from | axis), color, duration);
        }
    }
}

}  // namespace Velmora::DebugHelper

#endif
