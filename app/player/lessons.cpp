/*
 * Does what a running tutorial points at, or touches other things first when the step is contrary.
 * Follow makes at most one move per call: it continues a talk, makes a two-finger gesture, or
 * touches the target of a pointer. It returns true when it has acted or the lesson has to be
 * waited for, and false when the player may go on by other means. The tutorial's state is read
 * anew each time, since any touch can change it.
 */
#include "app/player/lessons.h"

#include "app/player/hands.h"
#include "app/player/observe.h"
#include "app/player/screens.h"
#include "features/tutorials/tutorial_service.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "features/tutorials/ux/tutorial_popup.h"
#include "features/tutorials/ux/tutorial_ux_manager.h"

namespace Velmora {

namespace {

Ref<TutorialUxManager> ShownTutorial() {
    const auto manager = Observe::Word("tutorial") == "none" ? nullptr : Observe::First<TutorialUxManager>();
    return manager && manager->IsShown() ? manager : nullptr;
}

}  // namespace

bool LessonFollower::IsTalking() {
    const auto manager = ShownTutorial();
    return manager && manager->CurrentPopupView() &&
           manager->CurrentPopupView()->Popup().ContinueButton().IsActive();
}

// A lesson that runs but is not shown does not leave the way free, as its next demand is still
// unknown.
bool LessonFollower::LeavesWayToPlayer() {
    if (Observe::Word("tutorial") == "none") return true;
    const auto manager = ShownTutorial();
    return manager && !IsTalking() && manager->Gestures().ActiveGestures().empty() &&
           manager->Arrows().ActiveArrows().empty() &&
           !TutorialService::Instance()->GetFirstValidProvider()->IsBlockingInput();
}

bool LessonFollower::Follow() {
    if (Observe::Word("tutorial") == "none") return false;
    const auto manager = ShownTutorial();
    if (!manager) return Observe::Is("in city");
    if (IsTalking()) return Touch(manager->CurrentPopupView()->Popup().ContinueButton(), false);
    for (const TutorialPointer& gesture : manager->Gestures().ActiveGestures()) {
        const bool pinches = gesture.kind.RawValue() == "PinchOut";
        // Other gestures are left to the loop below, which touches their targets.
        if (!pinches && gesture.kind.RawValue() != "Rotation") continue;
        hands.robot.MoveTwoFingers(Observe::ScreenSize() / 2.0f, pinches ? 2 : 1, pinches ? 0 : 45, 0.8);
        return true;
    }
    for (const auto* pointers : {&manager->Gestures().ActiveGestures(), &manager->Arrows().ActiveArrows()}) {
        if (pointers->empty() || !pointers->back().target || !pointers->back().object->IsActive()) continue;
        // A copy, because the list may change during the wait. If the pointer is gone afterwards,
        // true makes the caller look again instead of touching something outdated.
        const TutorialPointer pointer = pointers->back();
        hands.Wait(0.5);  // the camera may be on its way
        if (!pointer.object) return true;
        return pointer.target && Touch(*pointer.target, pointer.kind.RawValue() == "Drag");
    }
    // With nothing to touch, the lesson is waited for as long as it holds the player back.
    return !LeavesWayToPlayer();
}

bool LessonFollower::Touch(SceneObject& object, bool drags) {
    const Target::Sight sight = Target::ReachObject(object);
    if (!sight.problem.empty()) return false;
    // The flag turns over at each touch whose target can be reached, so straying and obeying
    // alternate. After straying the meant touch is left to a later call, because the target may
    // have changed.
    if (hands.step.Find("contrary") && (strays = !strays)) {
        Stray(object);
        return true;
    }
    hands.TakePicture();
    if (drags)  // high enough for a card to leave the menu on the flattest screen
        hands.Drag(Target::Aim(sight, hands.robot.GetRandom()).point,
                   Observe::ScreenSize() * Vector2(0.5f, 0.75f), 0.8);
    else
        hands.robot.Tap(sight);
    return true;
}

void LessonFollower::Stray(SceneObject& meantObject) {
    Robot& robot = hands.robot;
    Random& random = robot.GetRandom();
    const Vector2 size = Observe::ScreenSize(), meant = Target::LookAtObject(meantObject).point;
    // Rounds 1, 3 and 5 take a random button if there is one, round 4 drags to the middle of the
    // screen, and the others tap a random point. A tap that would land within 70 pixels of the
    // meant place or the skip button is left out, and its round passes without a touch.
    for (int i = 0; i < 6; ++i) {
        // Skipping would be too easy.
        const auto manager = ShownTutorial();
        const auto popup = manager ? manager->CurrentPopupView() : nullptr;
        // Without a popup the meant place stands in, so that the second distance test just repeats
        // the first.
        const Vector2 skip = popup ? Target::LookAtObject(popup->Popup().SkipButton()).point : meant;
        const auto isElsewhere = [&](const Vector2& at) {
            return glm::distance(at, meant) > 70 && glm::distance(at, skip) > 70;
        };
        const float x = random.Range(0.0f, size.x - 1);
        const Vector2 point(x, random.Range(0.0f, size.y - 1));
        const std::vector<Ref<SceneObject>> buttons = TouchableButtons();
        if (i % 2 == 1 && !buttons.empty()) {
            const Vector2 other = Target::LookAtObject(*buttons[random.Range(0, int(buttons.size()))]).point;
            if (isElsewhere(other)) robot.Tap(other);
        } else if (i == 4) {
            robot.Press(point);
            robot.MoveTo(size / 2.0f, 0.3);
            robot.Lift();
        } else if (isElsewhere(point)) {
            robot.Tap(point);
        }
        // The finger is up at this point, so TimeIsUp can end the straying without leaving a touch
        // behind.
        hands.Wait(0.2);
    }
}

}  // namespace Velmora
