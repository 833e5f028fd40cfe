/*
 * Collects what the window reports as it comes and lets the program see it frame by frame. Events
 * from fingers, mouse and keyboard go into queues; Sample, in the Deliveries step, moves every
 * finger on by at most one step that changes anything, so that a press and a lift within one frame
 * are both noticed. A touch belongs either to the overlay or to the rest from its press to its
 * end. The mouse acts as a finger, and Control, Alt and Shift call up further ones beside it.
 */
#include "engine/input/input.h"

#include "engine/app/application.h"
#include "engine/graphics/window.h"
#include "engine/rendering/display.h"

namespace Velmora {

namespace {

constexpr int CenterFinger = -2, MirroredFinger = -3, SecondFinger = -4;
constexpr float SecondFingerDistance = 50;
constexpr float ShortestArm = 100;
constexpr float TurnAcrossTheScreen = glm::pi<float>();
constexpr std::int64_t Nobody = std::numeric_limits<std::int64_t>::min();

}  // namespace

Input::Input() {
    Application& application = Application::Current();
    application.Get<Display>().input.Add([this](const WindowEvent& event) { OnWindowEvent(event); });
    application.At(FrameStep::Deliveries).Add([this] { Sample(); });
}

const Touch* Input::Find(int finger) const {
    for (const auto* list : {&touches, &overlayTouches}) {
        const auto found = std::ranges::find(*list, finger, &Touch::finger);
        if (found != list->end()) return &*found;
    }
    return nullptr;
}

// ---------------------------------------------------------------------------------------------------------

void Input::Add(int finger, const Step& step) {
    auto found = std::ranges::find(fingers, finger, &Finger::id);
    if (found == fingers.end()) {
        if (step.kind != Step::Kind::Press) return;  // cancelled, or never there
        found = fingers.insert(fingers.end(), {finger, {}});
    }
    auto& steps = found->steps;
    // Only the last place in a frame counts.
    if (step.kind == Step::Kind::Move && !steps.empty() && steps.back().kind == Step::Kind::Move)
        steps.back() = step;
    else
        steps.push_back(step);
}

void Input::Press(int finger, const Vector2& position) {
    Add(finger, {Step::Kind::Press, position});
}

void Input::Move(int finger, const Vector2& position) {
    Add(finger, {Step::Kind::Move, position});
}

void Input::Lift(int finger) {
    Add(finger, {Step::Kind::Lift, {}});
}

void Input::CancelAll() {
    // Replaces whatever is queued. A touch that is under way ends as cancelled; a finger whose
    // press hasn't been sampled yet vanishes without having been seen, since Advance finds no
    // press for it.
    for (Finger& finger : fingers) finger.steps.assign(1, {Step::Kind::Cancel, {}});
    isMouseDown = false;
}

// Takes the finger to where it is in this frame. False when it is gone.
bool Input::Advance(Finger& finger) {
    std::vector<Touch>& current = finger.isOnOverlay ? overlayTouches : touches;
    auto found = std::ranges::find(current, finger.id, &Touch::finger);
    if (found != current.end() && !found->IsDown()) {  // told of its end in the last frame
        current.erase(found);
        found = current.end();
    }
    if (found == current.end()) {
        // What came before its press belongs to a touch that is over.
        const auto press = std::ranges::find(finger.steps, Step::Kind::Press, &Step::kind);
        if (press == finger.steps.end()) return false;
        finger.isOnOverlay = overlay && overlay(press->position);
        (finger.isOnOverlay ? overlayTouches : touches)
            .push_back({finger.id, press->position, {0, 0}, TouchPhase::Began});
        // Steps after the press stay queued: a tap within one frame is seen as Began now and as
        // Ended in the next.
        finger.steps.erase(finger.steps.begin(), press + 1);
        return true;
    }
    Touch& touch = *found;
    touch.phase = TouchPhase::Stationary;
    touch.delta = {0, 0};
    const auto leadsNowhere = [&](const Step& step) {
        return step.kind == Step::Kind::Move && step.position == touch.position;
    };
    // A move to the same place would cost a frame and hold up the lift behind it. One check will
    // do, as Add never leaves two moves in a row.
    if (!finger.steps.empty() && leadsNowhere(finger.steps.front())) finger.steps.erase(finger.steps.begin());
    if (finger.steps.empty()) return true;
    const Step step = finger.steps.front();
    if (step.kind != Step::Kind::Press) finger.steps.erase(finger.steps.begin());
    if (step.kind == Step::Kind::Move) {
        touch.delta = step.position - touch.position;
        touch.position = step.position;
        touch.phase = TouchPhase::Moved;
    } else {
        // A new press without a lift ends the old touch as well, and comes next.
        touch.phase = step.kind == Step::Kind::Cancel ? TouchPhase::Cancelled : TouchPhase::Ended;
    }
    return true;
}

void Input::Sample() {
    const Application& application = Application::Current();
    const bool hasFocus = application.HasFocus() && !application.IsPaused();
    if (hadFocus && !hasFocus) {
        // Comes before the fingers advance, so that touches are cancelled in this very frame. The
        // back key is let go as well, or it could stay held.
        CancelAll();
        typed.clear();
        backChanges.assign(1, false);
    }
    hadFocus = hasFocus;
    std::erase_if(fingers, [this](Finger& finger) { return !Advance(finger); });
    keys = std::exchange(typed, {});
    if (backChanges.empty()) return;
    // One change per frame, so a press and a release that arrive together still show as held for a
    // frame.
    isBackHeld = backChanges.front();
    backChanges.erase(backChanges.begin());
}

// ---------------------------------------------------------------------------------------------------------

// The window system's numbers are large and never the same; ours count from 0.
int Input::NumberOf(std::int64_t systemFinger, bool isDown) {
    const auto known = std::ranges::find(systemFingers, systemFinger);
    if (known != systemFingers.end()) return static_cast<int>(known - systemFingers.begin());
    if (!isDown) return -1;
    // Freed places are used again rather than removed, as the place is the number: with 7001 and
    // 7002 as 0 and 1, lifting 7001 lets 7003 become 0 while 7002 stays 1.
    const auto free = std::ranges::find(systemFingers, Nobody);
    if (free == systemFingers.end()) {
        systemFingers.push_back(systemFinger);
        return static_cast<int>(systemFingers.size()) - 1;
    }
    *free = systemFinger;
    return static_cast<int>(free - systemFingers.begin());
}

void Input::OnWindowEvent(const WindowEvent& event) {
    using Kind = WindowEvent::Kind;
    const bool isPointer =
        event.kind == Kind::PointerDown || event.kind == Kind::PointerMove || event.kind == Kind::PointerUp;
    if (isPointer && event.isMouse) return MoveMouse(event);
    if (isPointer) {
        const int finger = NumberOf(event.pointer, event.kind == Kind::PointerDown);
        if (finger < 0) return;
        if (event.kind == Kind::PointerDown) return Press(finger, event.position);
        // A lift carries no place, so its position is sent ahead as a move.
        Move(finger, event.position);
        if (event.kind != Kind::PointerUp) return;
        Lift(finger);
        systemFingers[finger] = Nobody;
        return;
    }
    const bool isKey = event.kind == Kind::KeyDown || event.kind == Kind::KeyUp;
    if (isKey && event.key == WindowKey::Escape) {
        // Escape works the back key and isn't typed. Its repeats are dropped, while those of other
        // keys are typed again.
        if (!event.repeated) HoldBack(event.kind == Kind::KeyDown);
    } else if (event.kind == Kind::KeyDown) {
        Type({.key = event.key, .shift = event.shift, .control = event.control});
    } else if (event.kind == Kind::Text) {
        Type(event.text);
    }
}

void Input::MoveMouse(const WindowEvent& event) {
    constexpr std::int64_t LeftButton = 1;
    const bool isMove = event.kind == WindowEvent::Kind::PointerMove;
    if (!isMove && event.pointer != LeftButton) return;
    if (!isMove) isMouseDown = event.kind == WindowEvent::Kind::PointerDown;

    const Vector2& place = event.position;
    const Vector2 screen = Application::Current().Get<Display>().Size();
    // Once it turns it does so until the button is let go: whoever lifts Control first doesn't mean to drag the rest.
    if (isMouseDown && event.control && !turningArm) {
        const Vector2 toMiddle = screen * 0.5f - place;
        // The arm reaches from the mouse to the middle of the screen, or 100 to the right when the
        // mouse is closer to it than that and the two fingers would nearly meet.
        turningArm = glm::length(toMiddle) < ShortestArm ? Vector2(ShortestArm, 0) : toMiddle;
        mousePlace = place;
    }
    const Vector2 second = turningArm ? TurningFinger(place) : place;
    // Mirrors the second finger in the middle between the two. On a screen of 400 by 300 with
    // Control held at (50, 150), the fingers start at (50, 150) and (200, 150); 200 pixels to the
    // right make a quarter turn and put them at (125, 75) and (125, 225).
    const Vector2 first = turningArm ? mousePlace * 2.0f + *turningArm - second : place;
    event.kind == WindowEvent::Kind::PointerDown ? Press(MouseFinger, first) : Move(MouseFinger, first);
    if (!isMove && !isMouseDown) Lift(MouseFinger);
    // Only after the last move, which still needs the arm to put the finger where it was turned
    // to.
    if (!isMouseDown) turningArm.reset();
    SetExtraFinger(CenterFinger, turningArm.has_value(), second);
    SetExtraFinger(MirroredFinger, isMouseDown && event.alt, {place.x, screen.y - place.y});
    SetExtraFinger(SecondFinger, isMouseDown && event.shift, place + Vector2(SecondFingerDistance, 0));
}

// Both fingers go round their middle as far as the mouse moves to the side, wherever on the screen that is.
Vector2 Input::TurningFinger(const Vector2& mouse) {
    const float width = Application::Current().Get<Display>().Size().x;
    const float angle = (mouse.x - mousePlace.x) / width * TurnAcrossTheScreen;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    const Vector2 half = *turningArm * 0.5f;
    return mousePlace + half + Vector2(half.x * cosine - half.y * sine, half.x * sine + half.y * cosine);
}

void Input::SetExtraFinger(int finger, bool isWanted, const Vector2& position) {
    const auto found = std::ranges::find(fingers, finger, &Finger::id);
    // A lifted finger stays in the list for a while, so being there isn't enough: its touch must
    // not have ended, nor may a lift be the last step in its queue. A press that hasn't been
    // sampled yet counts as down.
    const bool isDown = found != fingers.end() && !(Find(finger) && !Find(finger)->IsDown()) &&
                        (found->steps.empty() || found->steps.back().kind != Step::Kind::Lift);
    if (isWanted && !isDown) {
        Press(finger, position);
    } else if (isWanted) {
        Move(finger, position);
    } else if (isDown) {
        Lift(finger);
    }
}

}  // namespace Velmora
