#pragma once

#include "engine/base/event.h"
#include "engine/input/input.h"

namespace Velmora {

// Turns the engine's touches, which include those of the mouse, into gestures for the framework's screens; the
// city has its own. It works from its first use on: Application::Current().Get<InputSystem>().
class InputSystem : public Tracked {
public:
    InputSystem();

    float holdThreshold = 0;  // pixels from its start beyond which a touch is no hold
    float holdInterval = 0;   // seconds
    float dragThreshold = 0;  // pixels from the start below which a move is no drag

    Event<Vector2> onTouch;
    Event<> onTouchEnd;
    Event<> onHold;
    Event<Vector2, Vector2> onMultiTouch;  // both fingers
    Event<> onMultiTouchEnd;
    Event<Vector2, Vector2> onDrag;    // from, to
    Event<Vector2, Vector2> onUIDrag;  // the same, of a touch that began on the interface
    // The midpoint from and to, the change of distance in screen heights, and degrees counter-clockwise.
    Event<Vector2, Vector2, float, float> onMultiDrag;

    void EnableInput() { isInputEnabled = true; }
    void DisableInput() { isInputEnabled = false; }
    bool HasTouches() const { return touchCount > 0; }
    Vector2 CurrentDragPos() const { return curDragPos; }
    bool TouchStartedOnUI() const { return touchStartedOnUI; }
    void ReevaluateTouchOnUI();
    static void ResetSelectedSceneObject();  // takes the keyboard from the field that has it
    float GetHoldProgress() const;           // -1 without a hold

private:
    void ProcessInput();
    void EndTouch(const Touch& first, const Touch& second);
    void ProcessUiTouch(const Touch& touch);
    void ProcessSingleTouch(const Touch& touch);
    void ProcessTwoFingers(const Touch& first, const Touch& second);
    void Move(const Touch& touch);

    std::size_t touchCount = 0;
    bool isInputEnabled = true;
    bool holdActive = false;
    bool touchStartedOnUI = false;
    double holdTimer = 0;  // when it began
    Vector2 startHoldPos{0, 0}, curDragPos{0, 0}, secondaryCurDragPos{0, 0};
};

// The device's back key, from its first use on: Application::Current().Get<AndroidInputMonitor>().
class AndroidInputMonitor : public Tracked {
public:
    AndroidInputMonitor();
    Event<> onBackButtonPressed;

private:
    bool wasHeld = false;
};

}  // namespace Velmora
