#include "engine/graphics/renderer.h"

#include "engine/graphics/gl/gl_renderer.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace Velmora {

namespace {

class NullRenderer : public Renderer {
public:
    explicit NullRenderer(Window& window) : window(window) {}
    Bitmap ReadFrame() override { return {window.Width(), window.Height()}; }
    Bitmap ReadTarget(const Texture& target) override { return {target.Width(), target.Height()}; }

protected:
    void Draw(const std::vector<CameraView>&, const RenderList& list) override {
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

void Renderer::Render(std::vector<CameraView> cameras, const RenderList& list) {
    std::ranges::stable_sort(cameras, [](const CameraView& a, const CameraView& b) {
        return std::tuple(!a.target, a.depth) < std::tuple(!b.target, b.depth);
    });
    statistics = {};
    Draw(cameras, list);
}

}  // namespace Velmora
