#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/graphics/render_list.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"

namespace Velmora {

class Camera;

// The application's window and what is drawn in it: Application::Get<Display>(). Headless there is a window
// too, which has a size and draws nothing, or draws for pictures.
class Display {
public:
    Display();

    // Replaces the window; before this there is one of the kind None.
    void Open(const WindowOptions& options);

    Window& GetWindow() { return *window; }
    Renderer& GetRenderer() { return *renderer; }
    Vector2 Size() const { return window->Size(); }
    int frameRate = -1;  // frames a second that the game is held at; below 1 it keeps pace with the screen

    // Comes first in every frame in which the city is seen: who has several levels of detail chooses one.
    Event<const CameraView&> choosingDetail;
    // What wants to be seen adds itself here, in every frame.
    Event<RenderList&> collecting;
    // Touches, keys and typed text, as the window reports them. Focus and size are dealt with here.
    Event<const WindowEvent&> input;

    // The player wants to close the window.
    Event<> closeRequested;

    // Off for runs that nobody watches: then only screenshots are drawn, which takes most of such a run's
    // time.
    bool drawsFrames = true;

    // For benchmarks: although there is no window, frames get everything that a picture needs, up to their plan.
    bool plansWithoutWindow = false;
    // Otherwise what serves only the picture is left undone.
    bool IsSeen() const { return plansWithoutWindow || window->Kind() != WindowKind::None; }

    // Fetches what the window has to report and passes it on. The main loop calls it before each frame.
    void TakeEvents();
    void SaveScreenshot(const std::string& path);

    const std::vector<Ref<Camera>>& Cameras() const { return cameras; }  // the enabled ones, oldest first

private:
    friend class Camera;
    void Draw();

    std::unique_ptr<Window> window;
    std::unique_ptr<Renderer> renderer;
    RenderList list;
    std::vector<CameraView> views;
    std::vector<Ref<Camera>> cameras;
};

}  // namespace Velmora
