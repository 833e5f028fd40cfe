#pragma once

#include "engine/graphics/render_plan.h"
#include "engine/graphics/renderer.h"

namespace Velmora {

// The passes of a whole frame: one for each camera, with that of its shadows.
class FramePlan : public RenderPlan {
public:
    struct CameraPass {
        const CameraView* camera;
        const Pass* view;
        const Pass* shadows = nullptr;  // none where nothing throws any
        Matrix4 light{1};
        float shadowTexel = 0;  // in the world
    };

    // The cameras and the list must outlive the use of the passes.
    void Plan(std::span<const CameraView> cameras, const RenderList& list, const RenderState& look);

    // By depth, those with a texture as target first.
    const std::vector<CameraPass>& CameraPasses() const { return cameraPasses; }

private:
    // What shapes the picture of a camera, apart from the things themselves.
    struct View {
        Matrix4 matrix{0};
        Vector2 size{0, 0};
        Color clearColor;
        Lighting lighting;
        bool operator==(const View&) const = default;
    };
    const CameraView* CameraOfResting(std::span<const CameraView> cameras) const;
    bool IsViewChanged(const CameraView& camera, const Lighting& lighting);
    void FitShadows(CameraPass& pass, const RenderState& look);

    std::vector<CameraPass> cameraPasses;
    RestingThings resting;
    View viewOfResting;
};

}  // namespace Velmora
