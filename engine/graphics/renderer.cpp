/*
 * Chooses a renderer by the kind of window and runs each frame in two steps, planning and then
 * drawing. Without a window the plan is still made, but drawing just counts the items.
 */
#include "engine/graphics/renderer.h"

#include "engine/graphics/frame_plan.h"
#include "engine/graphics/gl/gl_renderer.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace Velmora {

namespace {

class NullRenderer : public Renderer {
public:
    explicit NullRenderer(Window& window) : window(window) {}
    Bitmap ReadFrame() override { return {window.Width(), window.Height()}; }
    Bitmap ReadTarget(const Texture& target, Bitmap memory) override {
        if (memory.Width() != target.Width() || memory.Height() != target.Height())
            return {target.Width(), target.Height()};
        // Memory that is used again may still hold an older picture.
        std::ranges::fill(memory.Pixels(), Color32(0, 0, 0, 0));
        return memory;
    }

protected:
    void Draw(FramePlan&, const RenderList& list) override {
        statistics.items = static_cast<int>(list.items.size());
    }

private:
    Window& window;
};

}  // namespace

std::unique_ptr<Renderer> Renderer::Create(Window& window) {
    if (window.Kind() == WindowKind::None) return std::make_unique<NullRenderer>(window);
    return MakeGlRenderer(window);
}

Renderer::Renderer() : framePlan(std::make_unique<FramePlan>()) {}

Renderer::~Renderer() = default;

void Renderer::Render(const std::vector<CameraView>& cameras, const RenderList& list) {
    // Reset before planning and drawing, so that the counts are those of one frame.
    statistics = {};
    framePlan->Plan(cameras, list, *this);
    Draw(*framePlan, list);
}

}  // namespace Velmora
