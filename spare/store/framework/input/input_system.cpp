#include "spare/store/framework/input/input_system.h"

#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/ui/input_field.h"
#include "engine/ui/pointer_events.h"

namespace Velmora {

namespace {

const std::vector<Touch>& GetTouches() {
    return Application::Current().Get<Input>().Touches();
}

bool IsOverUi(const Touch& touch) {
    return static_cast<bool>(Application::Current().Get<PointerEvents>().TopHitAt(touch.position).object);
}

double Now() {
    return Application::Current().GetClock().Time();
}

}  // namespace

InputSystem::InputSystem() {
    Application::Current().At(FrameStep::Update).Add(this, &InputSystem::ProcessInput);
}

void InputSystem::ReevaluateTouchOnUI() {
    touchCount = GetTouches().size();
    touchStartedOnUI = HasTouches() && IsOverUi(GetTouches()[0]);
}

void InputSystem::ResetSelectedSceneObject() {
    for (const Ref<InputField>& field : Application::Current().GetWorld().FindAll<InputField>()) {
        if (field->IsWriting()) field->StopWriting();
    }
}

float InputSystem::GetHoldProgress() const {
    if (!holdActive) return -1;
    return holdInterval > 0 ? static_cast<float>((Now() - holdTimer) / holdInterval) : 1;
}

void InputSystem::ProcessInput() {
    if (!isInputEnabled) return;
    const std::size_t previousTouchCount = std::exchange(touchCount, GetTouches().size());
    if (!HasTouches()) return;
    const Touch first = GetTouches()[0];
    const Touch second = touchCount > 1 ? GetTouches()[1] : Touch{0, {0, 0}, {0, 0}, TouchPhase::Began};

    if (!first.IsDown() || !second.IsDown())
        EndTouch(first, second);
    else if (IsOverUi(first))
        ProcessUiTouch(first);
    else if (touchCount > 1 || previousTouchCount > 1)
        ProcessTwoFingers(first, second);
    else
        ProcessSingleTouch(first);
}

void InputSystem::EndTouch(const Touch& first, const Touch& second) {
    if (touchCount == 1) {
        curDragPos = first.position;
        onTouchEnd();
        holdActive = false;
    } else {
        curDragPos = (first.IsDown() ? first : second).position;
        secondaryCurDragPos = {0, 0};
        onMultiTouchEnd();
    }
    touchStartedOnUI = false;
}

void InputSystem::ProcessUiTouch(const Touch& touch) {
    if (touch.phase == TouchPhase::Began) {
        curDragPos = touch.position;
        touchStartedOnUI = true;
        onTouch(curDragPos);
    } else if (touch.phase == TouchPhase::Moved) {
        Move(touch);
    }
}

void InputSystem::ProcessSingleTouch(const Touch& touch) {
    if (touch.phase == TouchPhase::Began) {
        startHoldPos = curDragPos = touch.position;
        holdTimer = Now();
        holdActive = true;
        onTouch(curDragPos);
    } else if (touch.phase == TouchPhase::Moved) {
        Move(touch);
    } else if (holdActive && holdTimer + holdInterval <= Now()) {
        onHold();
        holdActive = false;
    }
}

void InputSystem::Move(const Touch& touch) {
    const Vector2 prevDragPos = std::exchange(curDragPos, touch.position);
    const float distance = glm::distance(curDragPos, startHoldPos);
    if (distance > holdThreshold) holdActive = false;
    if (distance >= dragThreshold) (touchStartedOnUI ? onUIDrag : onDrag)(prevDragPos, curDragPos);
}

void InputSystem::ProcessTwoFingers(const Touch& first, const Touch& second) {
    holdActive = false;
    const auto eitherIs = [&](TouchPhase phase) { return first.phase == phase || second.phase == phase; };
    if (!eitherIs(TouchPhase::Began) && !eitherIs(TouchPhase::Moved)) return;
    const Vector2 prevDragPos = std::exchange(curDragPos, first.position);
    const Vector2 secondaryPrevDragPos = std::exchange(secondaryCurDragPos, second.position);
    if (eitherIs(TouchPhase::Began)) return onMultiTouch(curDragPos, secondaryCurDragPos);

    const Vector2 before = secondaryPrevDragPos - prevDragPos, now = secondaryCurDragPos - curDragPos;
    const float distanceRatio =
        (glm::length(now) - glm::length(before)) / Application::Current().Get<Display>().Size().y;
    const float cross = before.x * now.y - before.y * now.x;
    const float angleDelta = cross == 0 ? 0 : glm::degrees(std::atan2(cross, glm::dot(before, now)));
    onMultiDrag((prevDragPos + secondaryPrevDragPos) / 2.0f, (curDragPos + secondaryCurDragPos) / 2.0f,
                distanceRatio, angleDelta);
}

AndroidInputMonitor::AndroidInputMonitor() {
    Application::Current().At(FrameStep::Update).Add(this, [this] {
        const bool isHeld = Application::Current().Get<Input>().IsBackHeld();
        if (!std::exchange(wasHeld, isHeld) && isHeld) onBackButtonPressed();
    });
}

}  // namespace Velmora
