/*
 * Opens the program's window with SDL and an OpenGL ES 3 context, and turns SDL's events into the
 * engine's own. `Window::System` owns what SDL hands out; it exists for Desktop and Offscreen,
 * while a window of kind None keeps just a size and has a null `system`, which is why methods
 * check one or the other before they call SDL. `TakeEvents` empties SDL's queue and on the way
 * updates the size, focus and minimized state that the getters return. Positions leave it in
 * pixels with y upwards, whereas SDL counts y downwards.
 */
#include "engine/graphics/window.h"

#define SDL_MAIN_HANDLED
#include <SDL2/SDL.h>

#include "engine/base/error.h"

namespace Velmora {

namespace {

// The leak checker blames us for what graphics drivers hold when they are unloaded, so it keeps them loaded.
#if __has_feature(address_sanitizer)
constexpr bool UnloadsDrivers = false;
#else
constexpr bool UnloadsDrivers = true;
#endif

}  // namespace

// A constructor that throws doesn't get its destructor run, so failures while opening go through
// `Fail`, which closes by hand what exists so far. `Close` can tell what that is by the null
// pointers and `started`.
struct Window::System {
    explicit System(const WindowOptions& options) {
        // SDL_MAIN_HANDLED leaves `main` to the program, and SDL wants to be told so before it is
        // initialized. The hints too come before SDL_InitSubSystem, since the video driver is
        // chosen there.
        SDL_SetMainReady();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is a finger, and no mouse besides
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // signals are the program's business
        const bool offscreen = options.kind == WindowKind::Offscreen;
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("There is no display");
        started = true;
        // Without a display SDL falls back on drivers that show nothing.
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        // The text set here is what `Fail` reads back, so the error says "There is no display:
        // --headless runs without one".
        if (!offscreen && (driver == "offscreen" || driver == "dummy")) {
            SDL_SetError("--headless runs without one");
            Fail("There is no display");
        }
        // SDL counts the loads of the GL library. This extra one keeps it in memory after the
        // window, which holds a load of its own, is destroyed.
        if (!UnloadsDrivers) SDL_GL_LoadLibrary(nullptr);
        // These attributes shape the next window and context, so they have to be set before
        // SDL_CreateWindow.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        // Smooth edges come from surfaces of the renderer's own; without them it draws into the window.
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        std::uint32_t flags = SDL_WINDOW_OPENGL;
        if (!offscreen) flags |= SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        if (options.fullScreen && !offscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
        window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  options.width, options.height, flags);
        if (!window) Fail("The window can't be opened");
        context = SDL_GL_CreateContext(window);
        if (!context) Fail("There is no OpenGL ES 3");
        // The interval belongs to the current context, and SDL_GL_CreateContext has just made this
        // one current. With 1 a swap waits for the screen's next refresh.
        if (!offscreen) SDL_GL_SetSwapInterval(1);
        // SDL may start with text input on; it stays off until `SetTextInput` asks for it.
        SDL_StopTextInput();
    }
    ~System() { Close(); }

    // The reason is copied first, because the SDL calls in `Close` may change SDL's last error.
    [[noreturn]] void Fail(const std::string& what) {
        const std::string reason = SDL_GetError();
        Close();
        throw Error(what + ": " + reason);
    }

    // Takes things down in the reverse of the order they were made: the context needs its window,
    // and both need the video subsystem. Resetting the members makes a second call do nothing.
    void Close() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        if (started && UnloadsDrivers) SDL_QuitSubSystem(SDL_INIT_VIDEO);
        context = nullptr;
        window = nullptr;
        started = false;
    }

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool started = false;
};

namespace {

// Returns a WindowKey, a character, or 0 for a key that has neither. The keypad's Enter and the
// back key share the codes of Enter and Escape.
int ToKey(SDL_Keycode key) {
    switch (key) {
        case SDLK_LEFT:
            return WindowKey::Left;
        case SDLK_RIGHT:
            return WindowKey::Right;
        case SDLK_UP:
            return WindowKey::Up;
        case SDLK_DOWN:
            return WindowKey::Down;
        case SDLK_HOME:
            return WindowKey::Home;
        case SDLK_END:
            return WindowKey::End;
        case SDLK_PAGEUP:
            return WindowKey::PageUp;
        case SDLK_PAGEDOWN:
            return WindowKey::PageDown;
        case SDLK_KP_ENTER:
            return WindowKey::Enter;
        case SDLK_AC_BACK:
            return WindowKey::Escape;
        default:
            break;
    }
    // SDL numbers F1 to F12 in a row, as WindowKey does: F5 is 4 after F1 in both.
    if (key >= SDLK_F1 && key <= SDLK_F12) return WindowKey::F1 + (key - SDLK_F1);
    // 'a' stays 97, and Enter, Tab and Escape already have the values of WindowKey. Keys without a
    // character, such as Shift, lie far above 0x1000 and give 0, so they can't be mistaken for
    // WindowKey::Left, which is 0x1000.
    return key < 0x1000 ? key : 0;  // SDL names keys with a character by that character
}

}  // namespace

Window::Window(const WindowOptions& options)
    : kind(options.kind), width(std::max(options.width, 1)), height(std::max(options.height, 1)) {
    if (kind == WindowKind::None) return;
    system = std::make_unique<System>(options);
    // SDL takes the size in points but draws in pixels: at a scale of 2, 1280 x 720 points give
    // 2560 x 1440 here.
    if (kind == WindowKind::Desktop) SDL_GL_GetDrawableSize(system->window, &width, &height);
}

// Defined here, where System is complete, since unique_ptr needs that to delete it.
Window::~Window() = default;

void Window::SetSize(int newWidth, int newHeight) {
    newWidth = std::max(newWidth, 1);
    newHeight = std::max(newHeight, 1);
    if (system) SDL_SetWindowSize(system->window, newWidth, newHeight);
    // A desktop may grant another size than the one asked for, so the real one is read back. The
    // other kinds take the wanted size as it is.
    if (kind == WindowKind::Desktop) {
        SDL_GL_GetDrawableSize(system->window, &width, &height);
    } else {
        width = newWidth;
        height = newHeight;
    }
}

void Window::SetTitle(const std::string& title) {
    if (system) SDL_SetWindowTitle(system->window, title.c_str());
}

void Window::SetClipboard(const std::string& text) {
    if (kind == WindowKind::Desktop) SDL_SetClipboardText(text.c_str());
}

void Window::SetTextInput(bool enabled) {
    if (kind != WindowKind::Desktop) return;
    if (enabled)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

std::vector<WindowEvent> Window::TakeEvents() {
    using Kind = WindowEvent::Kind;
    std::vector<WindowEvent> events;
    if (!system) return events;
    int pointWidth = width,
        pointHeight = height;  // mouse places come in points, of which a fine screen has fewer
    SDL_GetWindowSize(system->window, &pointWidth, &pointHeight);
    // Scales points to pixels and turns y round. With 1280 x 720 points on 2560 x 1440 pixels,
    // (100, 20) becomes (200, 1400).
    auto place = [&](float x, float y) {
        return Vector2(x * static_cast<float>(width) / static_cast<float>(std::max(pointWidth, 1)),
                       static_cast<float>(height) -
                           y * static_cast<float>(height) / static_cast<float>(std::max(pointHeight, 1)));
    };
    // The reference holds only until the next `add`, which may move the vector's elements.
    // Modifiers are those SDL knows when the event is taken from the queue, and the Command or
    // Windows key counts as control.
    auto add = [&](Kind what) -> WindowEvent& {
        const SDL_Keymod modifiers = SDL_GetModState();
        WindowEvent& event = events.emplace_back(WindowEvent{.kind = what});
        event.shift = (modifiers & KMOD_SHIFT) != 0;
        event.control = (modifiers & (KMOD_CTRL | KMOD_GUI)) != 0;
        event.alt = (modifiers & KMOD_ALT) != 0;
        return event;
    };
    auto addMouse = [&](Kind what, int button, int x, int y) {
        WindowEvent& event = add(what);
        event.isMouse = true;
        event.pointer = button;
        event.position = place(static_cast<float>(x), static_cast<float>(y));
    };
    auto addFinger = [&](Kind what, const SDL_TouchFingerEvent& finger) {
        WindowEvent& event = add(what);
        event.pointer = finger.fingerId;
        // SDL gives fingers as shares of the window from 0 to 1: (0.5, 0.25) on 1280 x 720 is
        // (640, 540).
        event.position = Vector2(finger.x, 1 - finger.y) * Size();
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                add(Kind::Quit);
                break;
            case SDL_MOUSEBUTTONDOWN:
                addMouse(Kind::PointerDown, event.button.button, event.button.x, event.button.y);
                break;
            case SDL_MOUSEBUTTONUP:
                addMouse(Kind::PointerUp, event.button.button, event.button.x, event.button.y);
                break;
            case SDL_MOUSEMOTION:
                addMouse(Kind::PointerMove, 0, event.motion.x, event.motion.y);
                break;
            case SDL_MOUSEWHEEL: {
                int x = 0, y = 0;
                SDL_GetMouseState(&x, &y);
                addMouse(Kind::Wheel, 0, x, y);
                events.back().wheel = {event.wheel.preciseX, event.wheel.preciseY};
                break;
            }
            case SDL_FINGERDOWN:
                addFinger(Kind::PointerDown, event.tfinger);
                break;
            case SDL_FINGERMOTION:
                addFinger(Kind::PointerMove, event.tfinger);
                break;
            case SDL_FINGERUP:
                addFinger(Kind::PointerUp, event.tfinger);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: {
                WindowEvent& key = add(event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp);
                key.key = ToKey(event.key.keysym.sym);
                key.repeated = event.key.repeat != 0;
                break;
            }
            case SDL_TEXTINPUT:
                add(Kind::Text).text = event.text.text;
                break;
            case SDL_WINDOWEVENT:
                switch (event.window.event) {
                    case SDL_WINDOWEVENT_SIZE_CHANGED:
                        if (kind == WindowKind::Desktop) {
                            // Both sizes are refreshed before the event is added, so that mouse
                            // events later in this same queue are scaled with the new ones.
                            SDL_GL_GetDrawableSize(system->window, &width, &height);
                            width = std::max(width, 1);
                            height = std::max(height, 1);
                            SDL_GetWindowSize(system->window, &pointWidth, &pointHeight);
                            add(Kind::Resized);
                        }
                        break;
                    case SDL_WINDOWEVENT_FOCUS_GAINED:
                        hasFocus = true;
                        add(Kind::FocusGained);
                        break;
                    case SDL_WINDOWEVENT_FOCUS_LOST:
                        // `hasFocus` therefore stays true for an offscreen window.
                        if (kind != WindowKind::Desktop) break;
                        hasFocus = false;
                        add(Kind::FocusLost);
                        break;
                    case SDL_WINDOWEVENT_MINIMIZED:
                        isMinimized = true;
                        add(Kind::Minimized);
                        break;
                    case SDL_WINDOWEVENT_RESTORED:
                    case SDL_WINDOWEVENT_MAXIMIZED:  // how a window comes back that filled the screen
                        // Maximizing a window that wasn't minimized also comes here and must not
                        // report Restored, so the flag is cleared only after this test.
                        if (isMinimized) add(Kind::Restored);
                        isMinimized = false;
                        break;
                    default:
                        break;
                }
                break;
            default:
                break;
        }
    }
    return events;
}

void Window::Present() {
    // For the other kinds this does nothing.
    if (kind == WindowKind::Desktop) SDL_GL_SwapWindow(system->window);
}

}  // namespace Velmora
