/*
 * Scrolls by changing the anchored position of the content, with distances measured in the
 * viewport's own coordinates. Drag events place the content under the finger, while OnLateUpdate
 * measures its speed, and after the drag lets it glide, spring back or follow the wheel. Overhang
 * says how far a planned move would leave the content beyond its ends, and callers subtract that
 * to stay within them. MoveContent carries out the moves and remembers the position, by which
 * OnLateUpdate notices that somebody else has moved the content.
 */
#include "engine/ui/scroll_view.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/layout.h"

namespace Velmora {

namespace {

constexpr float Glide = 0.135f;      // share of the speed that is left after a second
constexpr float SpringSpeed = 12;    // how fast it comes back from beyond its ends
constexpr float LeastSpeed = 1;      // units a second; slower is standing still
constexpr float SlidingSpeed = 200;  // units a second; what moves slower is easily hit
constexpr float FollowSpeed = 10;    // how fast the measured speed follows the finger's
constexpr float NotchShare = 0.2f;   // of the view, for a notch of a mouse wheel
constexpr float RollSpeed = 14;      // how fast it gets there

// The further beyond its end, the harder it gets to pull.
float Yielding(float overhang, float view) {
    if (view <= 0) return 0;
    // Grows ever more slowly and stays below the size of the view: in a view of 100, a pull of 100
    // beyond the end shows as about 35.
    return (1 - 1 / (std::abs(overhang) * 0.55f / view + 1)) * view * (overhang < 0 ? -1.0f : 1.0f);
}

}  // namespace

const UiRect& ScrollView::Viewport() const {
    if (viewport) return *viewport;
    const UiRect* own = Object().GetRect();
    if (!own) throw StateError("The scroll view '" + Object().Path() + "' has no rectangle");
    return *own;
}

Rect ScrollView::ContentArea() const {
    const UiRect& view = Viewport();
    const Matrix4 toView = view.GetTransform().WorldToLocal();
    const auto corners = content->WorldCorners();
    // Goes through all corners, so content that is turned against the view still gets the
    // rectangle around it.
    Vector2 low(toView * Vector4(corners[0], 1)), high = low;
    for (const Vector3& corner : corners) {
        const Vector2 point(toView * Vector4(corner, 1));
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    return {low, high - low};
}

// ---------------------------------------------------------------------------------------------------------

Vector2 ScrollView::NormalizedPosition() const {
    if (!content) return {0, 0};
    const Rect area = ContentArea(), view = Viewport().LocalRect();
    Vector2 result(0, 1);  // what fits stands at the left and at the top
    for (const int axis : {0, 1}) {
        const float way = area.size[axis] - view.size[axis];
        // With 300 units of content in a view of 100 and its low end 150 below the view's, this is
        // 150 / 200 = 0.75. The threshold avoids dividing by next to nothing.
        if (way > 0.01f) result[axis] = (view.position[axis] - area.position[axis]) / way;
    }
    return result;
}

void ScrollView::SetNormalizedPosition(const Vector2& value) {
    SetAlong(0, value.x);
    SetAlong(1, value.y);
}

void ScrollView::SetAlong(int axis, float value) {
    if (!content) return;
    // Has to come before the areas are measured, as the layout can change them.
    LayoutNow();
    const Rect area = ContentArea(), view = Viewport().LocalRect();
    const float way = area.size[axis] - view.size[axis];
    Vector2 move(0);
    // Value 0 brings the low ends together, value 1 the high ends. Content that fits has no way to
    // go, so the value drops out, and the next line puts it at the top.
    move[axis] = view.position[axis] - area.position[axis] - value * std::max(way, 0.0f);
    if (way <= 0 && axis == 1) move.y = view.Max().y - area.Max().y;
    velocity[axis] = 0;
    MoveContent(move);
}

Rect ScrollView::AreaOf(const UiRect& element) const {
    const auto corners = element.WorldCorners();
    const Matrix4 toView = Viewport().GetTransform().WorldToLocal();
    const Vector2 low(toView * Vector4(corners[0], 1)), high(toView * Vector4(corners[2], 1));
    return {low, high - low};
}

void ScrollView::Show(const UiRect& element) {
    if (!content) return;
    LayoutNow();
    const Rect view = Viewport().LocalRect(), area = AreaOf(element);
    // Where it is too large for the view, its left and upper ends count.
    Vector2 move =
        glm::max(view.Min() - area.Min(), Vector2(0)) + glm::min(view.Max() - area.Max(), Vector2(0));
    // The sum above works for what fits: an element from 90 to 120 in a view from 0 to 100 moves
    // by -20. For one from -50 to 150 both parts would cancel out to 0.
    if (area.size.x > view.size.x) move.x = view.Min().x - area.Min().x;
    if (area.size.y > view.size.y) move.y = view.Max().y - area.Max().y;
    StopMovement();
    MoveContent({horizontal ? move.x : 0, vertical ? move.y : 0});
}

bool ScrollView::Shows(const UiRect& element) const {
    const Rect view = Viewport().LocalRect(), area = AreaOf(element);
    const Vector2 hidden = glm::max(view.Min() - area.Min(), area.Max() - view.Max());
    // Up to a unit may be cut off, so rounding doesn't count as hidden.
    return std::max(hidden.x, hidden.y) < 1;
}

void ScrollView::RollTo(const UiRect& element, const UiRect& place) {
    // Measured once, and not limited here: OnLateUpdate trims each step at the content's ends.
    // StopMovement comes before the assignment because it clears rolling too.
    const Vector2 way = AreaOf(place).Min() - AreaOf(element).Min();
    StopMovement();
    rolling = {horizontal ? way.x : 0, vertical ? way.y : 0};
}

int ScrollView::RollingAxis() const {
    if (!content || !IsActiveAndEnabled()) return -1;
    const Vector2 excess = ContentArea().size - Viewport().LocalRect().size;
    // The vertical axis goes first where both could move.
    if (vertical && excess.y > 1) return 1;
    return horizontal && excess.x > 1 ? 0 : -1;
}

bool ScrollView::Roll(float notches) {
    const int axis = RollingAxis();
    if (axis < 0) return false;
    velocity = {0, 0};
    // Adds to what is left, so quick notches sum up. In a view 500 high, one positive notch is
    // -100: the content goes down and shows what lies above.
    rolling[axis] += notches * NotchShare * Viewport().Size()[axis] * (axis == 1 ? -1.0f : 1.0f);
    return true;
}

Ref<ScrollView> ScrollView::RollableAt(const Vector2& screenPoint) {
    const Ref<SceneObject> hit = Application::Current().Get<PointerEvents>().TopHitAt(screenPoint).object;
    for (SceneObject* at = hit.TryGet(); at; at = at->Parent()) {
        for (const Ref<ScrollView>& view : at->GetAll<ScrollView>()) {
            // A view whose content all fits is passed over, so the wheel reaches a scrollable one
            // around it.
            if (view->RollingAxis() >= 0) return view;
        }
    }
    return nullptr;
}

bool ScrollView::IsSliding(const SceneObject& object) {
    std::vector<const UiRect*> around;
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        around.push_back(at->GetRect());
        for (const Ref<ScrollView>& view : at->GetAll<ScrollView>()) {
            // The view's content must lie on the way up from the object. What sits in a view but
            // beside its content doesn't slide with it.
            if (view->isSliding && std::ranges::count(around, view->content.TryGet()) > 0) return true;
        }
    }
    return false;
}

void ScrollView::MoveContent(const Vector2& move) {
    if (move == Vector2(0)) return;
    // The content's parent may be larger or smaller than the view.
    const Vector3 world = Viewport().GetTransform().VectorToWorld({move, 0});
    const SceneObject* parent = content->Object().Parent();
    const Vector2 local(parent ? parent->GetTransform().VectorToLocal(world) : world);
    content->SetAnchoredPosition(content->AnchoredPosition() + local);
    // Noted before moved is raised, so a listener that shifts the content again is noticed in
    // OnLateUpdate.
    lastPosition = content->AnchoredPosition();
    moved();
}

// Positive for a gap at the low end, negative for one at the high end, 0 where the content covers
// the view. In a view from 0 to 100, content of 300 that starts at 20 gives 20, and at -230 it
// ends at 70 and gives -30.
Vector2 ScrollView::Overhang(const Vector2& move) const {
    const Rect area = ContentArea(), view = Viewport().LocalRect();
    Vector2 result(0);
    for (const int axis : {0, 1}) {
        const float low = area.position[axis] + move[axis], high = low + area.size[axis];
        const float viewLow = view.position[axis], viewHigh = viewLow + view.size[axis];
        const bool fits = area.size[axis] <= view.size[axis];
        // What fits keeps to the left, or to the top.
        const bool keepsLow = fits && axis == 0;
        if (low > viewLow || keepsLow) result[axis] = low - viewLow;
        if ((high < viewHigh && !keepsLow) || (fits && axis == 1)) result[axis] = high - viewHigh;
    }
    return result;
}

// ---------------------------------------------------------------------------------------------------------

void ScrollView::OnBeginDrag(PointerEvent& event) {
    if (!content || !IsActiveAndEnabled()) return;
    StopMovement();
    if (!Viewport().ScreenToLocal(event.position, event.pressCamera, dragStart)) return;
    // Shares the record, so that OnLateUpdate can still read isDragging if the drag is taken away
    // without an OnEndDrag.
    drag = event.Keep();
    contentStart = ContentArea().position;
    dragPosition = content->AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
    // Other fingers on the same view are ignored while one drags.
    if (drag.get() != &event || !content) return;
    Vector2 local;
    if (!Viewport().ScreenToLocal(event.position, event.pressCamera, local)) return;
    // Reckoned from the start of the drag instead of summed up by frame, so the yielding beyond an
    // end doesn't pile up. If the finger has gone 50 and the content 30, 20 are left.
    Vector2 move = contentStart + local - dragStart - ContentArea().position;
    if (!horizontal) move.x = 0;
    if (!vertical) move.y = 0;
    const Vector2 overhang = Overhang(move), view = Viewport().Size();
    for (const int axis : {0, 1}) {
        if (move[axis] == 0 && overhang[axis] == 0) continue;
        if ((axis == 0 && !horizontal) || (axis == 1 && !vertical)) continue;
        // First back to the end exactly, then out again by the softened part.
        move[axis] -= overhang[axis];
        if (elastic) move[axis] += Yielding(overhang[axis], view[axis]);
    }
    MoveContent(move);
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    drag = nullptr;
}

void ScrollView::OnLateUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().UnscaledDeltaTime());
    if (!content || seconds <= 0) return;
    // Whoever took the finger over had no reason to tell.
    if (drag && !drag->isDragging) drag = nullptr;

    const Vector2 position = content->AnchoredPosition();
    // Compares with the last frame's position, so it must run before dragPosition is replaced. At
    // 60 frames a second, more than about 3.3 units a frame is sliding.
    isSliding = !drag && glm::distance(position, dragPosition) > SlidingSpeed * seconds;
    if (drag) {
        const Vector2 speed = (position - dragPosition) / seconds;
        // At 60 frames a second the speed goes a sixth of the way to the finger's. A finger that
        // rests before it lifts thus lets the speed fade, and little glide remains.
        velocity = glm::mix(velocity, speed, std::min(seconds * FollowSpeed, 1.0f));
        dragPosition = position;
        return;
    }
    dragPosition = position;
    if (position != lastPosition) StopMovement();  // somebody else has put it there
    lastPosition = position;

    Vector2 move(0);
    const Vector2 overhang = Overhang({0, 0});
    for (const int axis : {0, 1}) {
        if ((axis == 0 && !horizontal) || (axis == 1 && !vertical)) continue;
        if (std::abs(overhang[axis]) > 0.01f) {
            // The exponential makes the return independent of the frame rate. The last half unit
            // is done at once, as the curve alone would never arrive.
            const float back = elastic ? 1 - std::exp(-SpringSpeed * seconds) : 1;
            const bool isNear = std::abs(overhang[axis]) < 0.5f;
            move[axis] = -overhang[axis] * (isNear ? 1 : back);
            velocity[axis] = 0;
        } else if (velocity[axis] != 0) {
            // Two frames of half a second leave the same speed as one of a second.
            velocity[axis] *= std::pow(Glide, seconds);
            if (std::abs(velocity[axis]) < LeastSpeed) velocity[axis] = 0;
            move[axis] = velocity[axis] * seconds;
        }
    }
    // Cuts the glide off exactly at the end, where an elastic view may run over and spring back.
    if (!elastic && move != Vector2(0)) move -= Overhang(move);
    if (rolling != Vector2(0)) {
        // About a fifth of what is left in each frame at 60 a second, so it starts fast and
        // settles gently.
        const Vector2 step = rolling * (1 - std::exp(-RollSpeed * seconds));
        rolling -= step;
        if (glm::length(rolling) < 0.5f) rolling = {0, 0};
        move += step;
        // A wheel's step stops at the ends even in an elastic view.
        move -= Overhang(move);
    }
    MoveContent(move);
}

void ScrollView::OnDisabled() {
    drag = nullptr;
    isSliding = false;
    StopMovement();
}

void ScrollView::Describe(Description& view) {
    using Self = ScrollView;
    view.Add<&Self::horizontal, &Self::vertical, &Self::content>();
    // Optional because Viewport falls back to the object's own rectangle.
    view.AddOptional<&Self::viewport>();
    view.Add<&Self::elastic, &Self::moved>();
    view.AddOperation<&Self::StopMovement>();
}

}  // namespace Velmora
