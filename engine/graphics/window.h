#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/maths/vector.h"

namespace Velmora {

enum class WindowKind {
    Desktop,    // a real window
    Offscreen,  // draws without display and graphics card, for pictures
    None,       // a size and nothing else; draws nothing
};

struct WindowOptions {
    WindowKind kind = WindowKind::Desktop;
    std::string title = "Velmora";
    int width = 1280;
    int height = 720;
    bool fullScreen = false;
};

// What the window system reports, as it comes. Places are pixels from the bottom left.
struct WindowEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Resized,
        FocusGained,
        FocusLost,
        Minimized,
        Restored,
        Quit,
    };
    Kind kind;
    bool isMouse = false;
    std::int64_t pointer = 0;  // the finger, or the number of the mouse button (1 left, 2 middle, 3 right)
    Vector2 position{0, 0};
    Vector2 wheel{0, 0};
    int key = 0;            // a WindowKey, or the character on the key
    bool repeated = false;  // the key is being held down
    bool shift = false, control = false, alt = false;
    std::string text{};  // typed text, UTF-8
};

// Keys without a character.
namespace WindowKey {
enum : int {
    Enter = 13,
    Escape = 27,
    Backspace = 8,
    Tab = 9,
    Space = 32,
    Delete = 127,
    Left = 0x1000,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
};
}

class Window {
public:
    explicit Window(const WindowOptions& options = {});
    Window(const Window&) = delete;
    ~Window();

    WindowKind Kind() const { return kind; }

    // In pixels, never 0.
    int Width() const { return width; }
    int Height() const { return height; }
    Vector2 Size() const { return {width, height}; }
    void SetSize(int newWidth, int newHeight);

    bool HasFocus() const { return hasFocus; }
    bool IsMinimized() const { return isMinimized; }
    void SetTitle(const std::string& title);
    void SetClipboard(const std::string& text);  // other programs can paste it
    void SetTextInput(bool enabled);             // whether keys also give Text events

    // Everything since the last call, in order. Focus and size above are already new then.
    std::vector<WindowEvent> TakeEvents();

    void Present();  // shows what was drawn; waits for the screen

private:
    struct System;
    std::unique_ptr<System> system;
    WindowKind kind;
    int width;
    int height;
    bool hasFocus = true;
    bool isMinimized = false;
};

}  // namespace Velmora
