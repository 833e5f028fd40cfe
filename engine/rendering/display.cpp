#include "engine/rendering/display.h"

#include "engine/app/application.h"
#include "engine/device/device.h"
#include "engine/graphics/background_painter.h"
#include "engine/graphics/quality.h"
#include "engine/rendering/camera.h"

namespace Velmora {

Display::Display() {
    Open({.kind = WindowKind::None});
    Application::Current().At(FrameStep::Render).Add([this] {
        if (drawsFrames) Draw();
    });
}

void Display::Open(const WindowOptions& options) {
    const RenderState state = renderer ? renderer->State() : RenderState();
    renderer.reset();
    window.reset();  // the old one goes before the new one comes: both use the same graphics context
    window = std::make_unique<Window>(options);
    renderer = Renderer::Create(*window);
    Application::Current().Get<Device>().graphicsName = renderer->deviceName;
    renderer->State() = state;
    // A screenshot may take its time, a player needs frames.
    if (options.kind == WindowKind::Desktop && DrawsInSoftware(renderer->deviceName))
        renderer->settings.highestQualityLevel = 0;
}

void Display::TakeEvents() {
    Application& application = Application::Current();
    for (const WindowEvent& event : window->TakeEvents()) {
        using enum WindowEvent::Kind;
        switch (event.kind) {
            case FocusGained:
                application.ReportFocus(true);
                break;
            case FocusLost:
                application.ReportFocus(false);
                break;
            case Minimized:
                application.ReportPause(true);
                break;
            case Restored:
                application.ReportPause(false);
                break;
            case Quit:
                closeRequested();
                break;
            case Resized:
                break;
            default:
                input(event);
                break;
        }
    }
}

namespace {

// Shows what lies on the screen itself: pixel by pixel, after all cameras.
CameraView ScreenView(const Vector2& size) {
    constexpr float Distance = 10000;
    return {.position = {size * 0.5f, -Distance},
            .orthographic = true,
            .orthographicSize = size.y / 2,
            .farPlane = 2 * Distance,
            .screenSize = size,
            .clear = CameraClear::Nothing,
            .depth = std::numeric_limits<float>::max(),
            .layerMask = 0,
            .isScreen = true};
}

}  // namespace

void Display::Draw() {
    list.Clear();
    views.clear();
    if (const Ref<Camera> main = Camera::Main()) choosingDetail(main->View());
    collecting(list);
    for (const Ref<Camera>& camera : cameras) views.push_back(camera->View());
    if (std::ranges::any_of(list.canvases, &CanvasItem::onScreen)) views.push_back(ScreenView(Size()));
    renderer->time = static_cast<float>(Application::Current().GetClock().Time());
    // With time moved by hand, a picture mustn't depend on how fast another thread was.
    Application& application = Application::Current();
    const bool isPictureTaken = application.GetClock().Source().IsMovedByHand() && !plansWithoutWindow;
    application.Get<BackgroundPainter>().Advance(isPictureTaken || !drawsFrames);
    renderer->Render(views, list);
}

void Display::SaveScreenshot(const std::string& path) {
    // What a window has shown is gone.
    if (!drawsFrames || window->Kind() == WindowKind::Desktop) Draw();
    renderer->ReadFrame().Save(path);
}

}  // namespace Velmora
