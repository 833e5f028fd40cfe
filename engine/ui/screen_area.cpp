/*
 * Projects the corners of enabled graphics and of mesh bounds through the main camera and grows
 * one rectangle around them.
 */
#include "engine/ui/screen_area.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/ui/graphic.h"

namespace Velmora {

std::optional<Rect> ScreenAreaOf(const SceneObject& thing) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return std::nullopt;
    constexpr float Beyond = std::numeric_limits<float>::infinity();
    // Starts inside out, so the first corner sets both ends. If no corner comes, low stays above
    // high, which the test at the end recognises.
    Vector2 low(Beyond), high(-Beyond);
    const auto include = [&](const Vector3& corner) {
        const Vector2 point(camera->WorldToScreen(corner));
        low = glm::min(low, point);
        high = glm::max(high, point);
    };
    for (const Ref<Graphic>& sign : thing.GetAllBelow<Graphic>()) {
        if (sign->IsEnabled()) std::ranges::for_each(sign->GetRect().WorldCorners(), include);
    }
    for (const Ref<MeshRenderer>& part : thing.GetAllBelow<MeshRenderer>()) {
        if (!part->mesh || !part->IsEnabled() || part->isLeftOut) continue;
        const Bounds bounds = part->WorldBounds();
        for (int corner = 0; corner < 8; ++corner) {
            // The three bits choose the sides: corner 5 is (1, -1, 1).
            const Vector3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
            include(bounds.center + bounds.extents * side);
        }
    }
    if (low.x <= high.x) return Rect{low, high - low};
    // Climbs one step at most, as the parent has this child.
    return thing.Parent() && !thing.ChildCount() ? ScreenAreaOf(*thing.Parent()) : std::nullopt;
}

}  // namespace Velmora
