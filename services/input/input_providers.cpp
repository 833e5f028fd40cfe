/*
 * Supplies touches to the input service, either the real fingers or two made-up ones that the
 * wheel moves. A wheel event only adds to wheelSpread; GatherInput then spends it over several
 * calls through PinchByWheel, which sends Began, Moved and finally Cancelled. Real fingers that
 * arrive during a pinch are held back until Cancelled has gone out.
 */
#include "services/input/input_providers.h"

#include "engine/graphics/window.h"
#include "engine/rendering/display.h"
#include "engine/ui/scroll_view.h"

namespace Velmora {

namespace {

// In heights of the screen.
constexpr float SpreadPerNotch = 0.06f;
constexpr float WheelStartSpan = 0.2f;
constexpr float WheelLeastSpan = 0.02f;

constexpr float WheelSharePerFrame = 0.25f;  // of what is left, so that the zoom eases out

float ScreenHeight() {
    return Application::Current().Get<Display>().Size().y;
}

}  // namespace

void TouchInputServiceProvider::OnCreated() {
    Application::Current().Get<Display>().input.Add(this, &TouchInputServiceProvider::OnWindowEvent);
}

void TouchInputServiceProvider::OnWindowEvent(const WindowEvent& event) {
    if (event.kind != WindowEvent::Kind::Wheel) return;
    const Input& input = Application::Current().Get<Input>();
    if (!input.Touches().empty() || (input.overlay && input.overlay(event.position))) return;
    if (ScrollView::RollableAt(event.position)) return;  // a list takes it
    wheelPlace = event.position;
    // Adds up, so quick notches lengthen the pinch and opposite ones cancel out. One notch on a
    // screen 1080 high is 64.8 pixels, of which the first step takes 16.2.
    wheelSpread += event.wheel.y * SpreadPerNotch * ScreenHeight();
}

void TouchInputServiceProvider::GatherInput(std::vector<Touch>& touches) {
    const std::vector<Touch>& fingers = Application::Current().Get<Input>().Touches();
    if (wheelSpan > 0 || (wheelSpread != 0 && fingers.empty()))
        PinchByWheel(touches, !fingers.empty());
    else
        touches.insert(touches.end(), fingers.begin(), fingers.end());
}

void TouchInputServiceProvider::PinchByWheel(std::vector<Touch>& touches, bool mustEnd) {
    const float height = ScreenHeight();
    const float step = wheelSpread * WheelSharePerFrame;
    // A step this small would count as no pinch in the report, so the rest is dropped.
    const bool isSpent = std::abs(step) <= InputMultiTouchReport::PINCH_MIN_THRESHOLD * height;

    TouchPhase phase = TouchPhase::Moved;
    if (wheelSpan == 0) {
        phase = TouchPhase::Began;
        wheelSpan = WheelStartSpan * height;
    } else if (mustEnd || isSpent || wheelSpan <= WheelLeastSpan * height) {
        phase = TouchPhase::Cancelled;  // not Ended, which would make a tap of it
        // At the least span the spread is kept instead, so the next call begins a new pinch at the
        // starting span and the zoom goes on.
        if (mustEnd || isSpent) wheelSpread = 0;
    } else {
        const float span = std::max(wheelSpan + step, WheelLeastSpan * height);
        // Takes off what the fingers really moved, which is less than the step when the least span
        // stopped them.
        wheelSpread -= span - wheelSpan;
        wheelSpan = span;
    }

    const Vector2 half(wheelSpan * 0.5f, 0);
    touches.push_back({0, wheelPlace - half, {0, 0}, phase});
    touches.push_back({1, wheelPlace + half, {0, 0}, phase});
    // Cleared after the touches are built, because their last positions still need the span.
    if (phase == TouchPhase::Cancelled) wheelSpan = 0;
}

void MouseInputServiceProvider::GatherInput(std::vector<Touch>& touches) {
    const Input& input = Application::Current().Get<Input>();
    if (input.Find(Input::MouseFinger))
        touches.insert(touches.end(), input.Touches().begin(), input.Touches().end());
}

}  // namespace Velmora
