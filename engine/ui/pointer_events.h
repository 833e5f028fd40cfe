#pragma once

#include <memory>
#include <vector>

#include "engine/input/input.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Camera;
class Canvas;

// One finger on the interface, from its press to its end. All handlers get the same record and may write to
// it, and it can be kept beyond the touch: event.Keep().
//
// Whoever clears isDragging and draggedObject ends the drag: no further drag or end of it is told for this
// touch, while the finger goes on for everybody else who reads Input.
struct PointerEvent : std::enable_shared_from_this<PointerEvent> {
    int finger = 0;
    Vector2 position{0, 0};  // in pixels from the bottom left
    Vector2 delta{0, 0};     // since the last frame
    Vector2 pressPosition{0, 0};
    double pressTime = 0;  // in unscaled seconds
    std::int64_t pressFrame = 0;
    Ref<Camera> pressCamera;     // shows the canvas that was pressed; none if that lies on the screen itself
    Ref<SceneObject> pressedOn;  // the topmost element under the finger at the press
    Ref<SceneObject> hit;        // the topmost one now
    Ref<SceneObject> pressed;    // what was told of the press
    Ref<SceneObject> clickTarget;  // what is clicked if the finger is lifted over it
    Vector2 clickPlace{0, 0};      // where on it the finger came down
    Ref<SceneObject> draggedObject;
    bool isDragging = false;

    std::shared_ptr<PointerEvent> Keep() { return shared_from_this(); }
};

// Interfaces of components. Each event goes to the nearest object, from the touched element up, that has a
// handler for it, and there to all enabled ones.
class PressHandler {
public:
    virtual void OnPress(PointerEvent& event) {}
    virtual void OnRelease(PointerEvent& event) {}  // wherever the finger is by then

protected:
    ~PressHandler() = default;
};

class ClickHandler {
public:
    // Pressed and released on the same object, and not dragged in between. When both happen within one frame the
    // press alone counts, however far the object has moved by then. An object that moves away from under a resting
    // finger keeps its click too.
    virtual void OnClick(PointerEvent& event) = 0;

protected:
    ~ClickHandler() = default;
};

class DragHandler {
public:
    virtual void OnTouched(PointerEvent& event) {}    // a finger went down here, and may drag
    virtual void OnBeginDrag(PointerEvent& event) {}  // the finger has moved a little
    virtual void OnDrag(PointerEvent& event) {}       // in each frame in which it moves
    virtual void OnEndDrag(PointerEvent& event) {}

protected:
    ~DragHandler() = default;
};

class DropHandler {
public:
    virtual void OnDrop(PointerEvent& event) = 0;  // something else was dragged here and let go

protected:
    ~DropHandler() = default;
};

// On what covers other elements: taps are its own, and drags go to what lies below it.
class LeavesDragsBelow : public Component {};

// An element under a point of the screen.
struct UiHit {
    Ref<SceneObject> object;
    Ref<Canvas> canvas;
};

// Turns fingers into events of the interface, at the beginning of each frame. Part of the application.
class PointerEvents {
public:
    PointerEvents();

    // All touch targets under a point, the topmost first. Those below a group that doesn't block touches, or
    // outside of a mask, aren't there.
    std::vector<UiHit> HitsAt(const Vector2& screenPoint) const;
    std::vector<UiHit> HitsAt(const Vector2& screenPoint, Canvas& canvas) const;  // in one canvas
    UiHit TopHitAt(const Vector2& screenPoint) const;

    // The record of a finger that is down on the interface.
    PointerEvent* Find(int finger) const;

private:
    void Run();
    void Begin(const Touch& touch);
    void Move(PointerEvent& event, const Touch& touch);
    void End(PointerEvent& event, bool isCancelled);
    void Release(PointerEvent& event);
    bool IsClicked(const PointerEvent& event) const;

    std::vector<std::shared_ptr<PointerEvent>> events;
};

}  // namespace Velmora
