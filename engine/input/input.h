#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/vector.h"

namespace Velmora {

struct WindowEvent;

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// A finger on the screen during one frame. Places are pixels from the bottom left.
struct Touch {
    int finger;
    Vector2 position;
    Vector2 delta;  // since the last frame
    TouchPhase phase;

    bool IsDown() const { return phase != TouchPhase::Ended && phase != TouchPhase::Cancelled; }
};

// A key that was pressed or repeated, with the text that it typed. One of both may be missing.
struct KeyPress {
    int key = 0;  // a WindowKey, or the character on the key
    std::string text{};
    bool shift = false, control = false;
};

// What the player does, the same list for everybody, once a frame: Application::Get<Input>().
//
// The mouse is a finger like all others. With Control it has a second one, at first in the middle of the screen,
// that keeps its distance: what they turn doesn't grow. With Alt it has one at the opposite side of the middle
// line, with Shift one beside it. Escape is the device's back key.
//
// Tests and automatic players move fingers with Press, Move and Lift. What happens faster than frames is
// spread over several, so no touch is lost.
class Input {
public:
    static constexpr int MouseFinger = -1;

    Input();

    const std::vector<Touch>& Touches() const { return touches; }  // the one that came first is first
    const Touch* Find(int finger) const;                           // wherever it is; nullptr when it is away
    // Something that lies over the whole game, such as the developer menu, says which places it covers.
    // Touches that begin there are in a list of their own, until they end.
    std::function<bool(const Vector2& position)> overlay;
    const std::vector<Touch>& OverlayTouches() const { return overlayTouches; }
    bool IsBackHeld() const { return isBackHeld; }
    const std::vector<KeyPress>& Keys() const { return keys; }

    void Press(int finger, const Vector2& position);
    void Move(int finger, const Vector2& position);
    void Lift(int finger);
    void CancelAll();  // fingers that are down count as gone until they are pressed anew
    void HoldBack(bool held) { backChanges.push_back(held); }
    void Type(KeyPress press) { typed.push_back(std::move(press)); }
    void Type(std::string_view text) { Type(KeyPress{.text = std::string(text)}); }

private:
    struct Step {
        enum class Kind { Press, Move, Lift, Cancel } kind;
        Vector2 position;
    };
    struct Finger {
        int id;
        std::vector<Step> steps;  // not yet delivered
        bool isOnOverlay = false;
    };

    void OnWindowEvent(const WindowEvent& event);
    void MoveMouse(const WindowEvent& event);
    Vector2 TurningFinger(const Vector2& mouse);
    void SetExtraFinger(int finger, bool isWanted, const Vector2& position);
    int NumberOf(std::int64_t systemFinger, bool isDown);
    void Add(int finger, const Step& step);
    void Sample();
    bool Advance(Finger& finger);

    std::vector<Touch> touches;
    std::vector<Touch> overlayTouches;
    std::vector<Finger> fingers;
    std::vector<std::int64_t> systemFingers;  // their numbers here are their places in the list
    std::vector<KeyPress> keys, typed;
    std::vector<bool> backChanges;
    bool isBackHeld = false;
    bool hadFocus = true;
    bool isMouseDown = false;
    Vector2 mousePlace{0, 0};
    std::optional<Vector2> turningArm;  // from the mouse to the finger that turns with it
};

}  // namespace Velmora
