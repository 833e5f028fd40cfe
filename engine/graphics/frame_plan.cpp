/*
 * Turns the cameras of a frame into passes in drawing order, each with the light matrix and shadow
 * pass that go with it. Plan hands the list to the base class first, then plans a camera, and only
 * then fits its shadows, since the fit starts from the bounds in that camera's pass. What rests
 * and the view it was planned for are kept from one call to the next, for one camera at most.
 */
#include "engine/graphics/frame_plan.h"

#include "engine/graphics/mesh.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/renderer.h"

namespace Velmora {

namespace {

constexpr float FineFrom = 100;  // pixels: edges are too small to look round in what is smaller

}  // namespace

void FramePlan::Plan(std::span<const CameraView> cameras, const RenderList& list, const RenderState& look) {
    Begin(list, look.globalValues, look.globalKeywords);
    const Quality quality = Quality::Of(look.settings);
    fineFrom = quality.hasCoarseModels ? std::numeric_limits<float>::infinity() : FineFrom;
    const bool hasShadows = look.settings.shadows && !quality.hasSimpleLight && look.lighting.sunEnabled &&
                            look.lighting.shadowStrength > 0;
    const CameraView* ofResting = quality.keepsRestingThings ? CameraOfResting(cameras) : nullptr;
    if (!ofResting) resting = {};
    cameraPasses.clear();
    for (const CameraView& camera : cameras) {
        const Pass& view = &camera == ofResting
                               ? PlanCamera(camera, &resting, IsViewChanged(camera, look.lighting))
                               : PlanCamera(camera);
        CameraPass& pass = cameraPasses.emplace_back(CameraPass{&camera, &view});
        if (hasShadows && pass.view->isLit) FitShadows(pass, look);
    }
    // The address settles equal depths: the cameras lie in one span, so they keep its order
    // although this sort isn't stable.
    std::ranges::sort(cameraPasses, {}, [](const CameraPass& pass) {
        return std::tuple(!pass.camera->target, pass.camera->depth, pass.camera);
    });
}

// The one that draws first on the screen, if it covers all of it.
const CameraView* FramePlan::CameraOfResting(std::span<const CameraView> cameras) const {
    const CameraView* lowest = nullptr;
    for (const CameraView& camera : cameras) {
        if (!camera.target && (!lowest || camera.depth < lowest->depth)) lowest = &camera;
    }
    const bool coversAll = lowest && lowest->clear == CameraClear::Color &&
                           lowest->viewport.position == Vector2(0) && lowest->viewport.size == Vector2(1);
    return coversAll ? lowest : nullptr;
}

// Stores the new view while comparing it with the old one, so a second call with the same camera
// returns false. The stored matrix starts as zero, which makes the first view count as changed.
bool FramePlan::IsViewChanged(const CameraView& camera, const Lighting& lighting) {
    const View view{camera.ProjectionMatrix() * camera.ViewMatrix(), camera.screenSize, camera.clearColor,
                    lighting};
    return std::exchange(viewOfResting, view) != view;
}

// The map covers what the camera sees up to the shadow distance, as tightly as the things there allow, since
// every pixel of it counts. Its size moves in steps and its corner by whole pixels, so that edges don't
// crawl.
void FramePlan::FitShadows(CameraPass& pass, const RenderState& look) {
    const Lighting& lighting = look.lighting;
    const RenderSettings& settings = look.settings;
    CameraView near = *pass.camera;
    near.farPlane = std::min(near.farPlane, std::max(settings.shadowDistance, near.nearPlane + 0.1f));
    near.target = nullptr;
    // An up vector nearly parallel to the sun's direction gives no usable rotation, so within
    // about 8 degrees of the vertical Forward takes its place.
    const Quaternion facing = LookRotation(
        lighting.sunDirection, std::abs(glm::normalize(lighting.sunDirection).y) > 0.99f ? Forward : Up);
    const Matrix4 toLight = glm::mat4_cast(glm::conjugate(facing));
    const Bounds seen = TransformBounds(pass.view->bounds, toLight);
    // Only the layer between the lowest and the highest thing counts: a camera that looks down sees little of
    // it.
    const float floor = pass.view->bounds.Min().y, ceiling = pass.view->bounds.Max().y;
    Vector3 low(1e9f), high(-1e9f);
    for (int i = 0; i < 4; ++i) {
        const Vector3 start = near.ViewportToWorld({i & 1, i >> 1, near.nearPlane}),
                      end = near.ViewportToWorld({i & 1, i >> 1, near.farPlane});
        // Cuts each corner ray of the view to the layer. From y = 10 down to -30, with floor 0 and
        // ceiling 2, the shares are 0.25 and 0.2, so only that short stretch counts. A level ray
        // keeps its whole length.
        const float fall = end.y - start.y;
        float enter = 0, leave = 1;
        if (std::abs(fall) > 1e-4f) {
            const float one = (floor - start.y) / fall, other = (ceiling - start.y) / fall;
            enter = std::clamp(std::min(one, other), 0.0f, 1.0f);
            leave = std::clamp(std::max(one, other), 0.0f, 1.0f);
        }
        for (const float share : {enter, leave}) {
            const Vector3 place = toLight * Vector4(glm::mix(start, end, share), 1);
            low = glm::min(low, place);
            high = glm::max(high, place);
        }
    }
    low = glm::max(low, seen.Min());
    high = glm::min(high, seen.Max());
    if (low.x >= high.x || low.y >= high.y || low.z >= high.z) return;
    const float wanted = std::max(high.x - low.x, high.y - low.y) * 1.05f;
    // Rounds up to a power of 1.15: an extent of 20 wants 21 and gets about 21.6, and keeps it
    // while the extent changes a little.
    const float size = std::pow(1.15f, std::ceil(std::log(wanted) / std::log(1.15f)));
    const float texel = size / static_cast<float>(Quality::Of(settings).shadowResolution);
    const Vector2 corner = glm::floor((Vector2(low + high) * 0.5f - size * 0.5f) / texel) * texel;
    const Bounds casters = TransformBounds(CasterBounds(*pass.camera), toLight);
    // Things outside the view can throw shadows into it, so the depth range begins at the casters,
    // but at most 201 before what is seen: with low.z at 50 and casters from -400, it starts at
    // -151.
    const float start = std::max(std::min(low.z, casters.Min().z), low.z - 200) - 1;
    pass.light =
        glm::ortho(corner.x, corner.x + size, corner.y, corner.y + size, start, high.z + 1) * toLight;
    pass.shadowTexel = texel;
    if (const Pass& shadows = PlanShadows(*pass.camera, pass.light); !shadows.calls.empty())
        pass.shadows = &shadows;
}

}  // namespace Velmora
