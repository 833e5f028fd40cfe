#include "engine/rendering/display.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"

namespace Velmora {

Display::Display() {
    Open({.kind = WindowKind::None});
    Application::Current().At(FrameStep::Render).Add([this] { Draw(); });
}

void Display::Open(const WindowOptions& options) {
    renderer.reset();
    window.reset();  // the old one goes before the new one comes: both use the same graphics context
    window = std::make_unique<Window>(options);
    renderer = Renderer::Create(*window);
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
                application.Quit();
                break;
            case Resized:
                break;
            default:
                input(event);
                break;
        }
    }
}

void Display::Draw() {
    list.Clear();
    collecting(list);
    std::vector<CameraView> cameras;
    for (const Ref<Camera>& camera : Application::Current().GetWorld().FindAll<Camera>()) {
        if (camera->IsEnabled()) cameras.push_back(camera->View());
    }
    renderer->time = static_cast<float>(Application::Current().GetClock().Time());
    renderer->Render(std::move(cameras), list);
}

void Display::SaveScreenshot(const std::string& path) {
    renderer->ReadFrame().Save(path);
}

}  // namespace Velmora
