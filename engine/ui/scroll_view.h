#pragma once

#include "engine/scene/bound_event.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

// Moves its content under the finger, lets it glide on, and holds it at its ends.
//
// Its object needs something to touch: an image, even a clear one. A Mask on the viewport cuts off what
// stands out. Others may pass drags on to it, also with a changed position.
class ScrollView : public Component, public DragHandler {
public:
    bool horizontal = false, vertical = true;
    Ref<UiRect> content;
    Ref<UiRect> viewport;  // its own rectangle when empty
    bool elastic = true;   // can be pulled beyond its ends and springs back
    BoundEvent<> moved;

    // From 0 to 1 along each axis: 0 is the left, and the bottom. Content that fits counts as at its start.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(const Vector2& value);
    float HorizontalPosition() const { return NormalizedPosition().x; }
    void SetHorizontalPosition(float value) { SetAlong(0, value); }
    float VerticalPosition() const { return NormalizedPosition().y; }
    void SetVerticalPosition(float value) { SetAlong(1, value); }
    // The nearest position that shows all of an object of the content.
    void Show(const UiRect& element);
    bool Shows(const UiRect& element) const;  // all of it
    // Brings it to where another object of the content is now, or as near as the content's ends allow. A touch stops that.
    void RollTo(const UiRect& element, const UiRect& place);

    const Vector2& Velocity() const { return velocity; }  // units a second
    void SetVelocity(const Vector2& value) { velocity = value; }
    void StopMovement() { velocity = rolling = {0, 0}; }
    bool IsDragged() const { return drag != nullptr; }
    // Whether a list with this object in it is sliding by, whoever set it going. One aims at what lies still.
    static bool IsSliding(const SceneObject& object);
    // By a mouse wheel, up or to the left for positive notches. False when all of its content is in view.
    bool Roll(float notches);
    bool IsRolling() const { return rolling != Vector2(0); }

    void OnTouched(PointerEvent& event) override { StopMovement(); }
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

    void OnLateUpdate() override;
    void OnDisabled() override;

    // The view that a mouse wheel moves at this point of the screen; none where nothing there can move.
    static Ref<ScrollView> RollableAt(const Vector2& screenPoint);

    static void Describe(Description& view);

private:
    int RollingAxis() const;  // -1 when all fits
    const UiRect& Viewport() const;
    Rect ContentArea() const;                     // in the viewport's own coordinates
    Rect AreaOf(const UiRect& element) const;     // likewise
    Vector2 Overhang(const Vector2& move) const;  // how far it would stand beyond its ends after a move
    void MoveContent(const Vector2& move);
    void SetAlong(int axis, float value);

    std::shared_ptr<PointerEvent> drag;
    Vector2 dragStart{0, 0}, contentStart{0, 0};
    Vector2 velocity{0, 0};
    Vector2 rolling{0, 0};       // what is left of the wheel's way
    Vector2 lastPosition{0, 0};  // where it left the content
    Vector2 dragPosition{0, 0};  // in the last frame
    bool isSliding = false;
};

}  // namespace Velmora
