/*
 * Carries the talk between tutorial steps, the tutorial service and whatever shows the popups,
 * arrows and gestures. A request names its response type through RequestMessageFor, so that a
 * sender can wait for the matching answer. The responses here are empty: their arrival is the
 * whole signal, and TutorialService passes them to its provider as step responses. Messages
 * without a response type, such as those for arrows and gestures, leave the sender nothing to wait
 * for.
 */
#pragma once

#include <string>

#include "engine/base/ref.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;

// --- from the steps to the service ---

struct DequeueNextTutorialStep : DirectMessage {};
// While the override is on, steps follow each other during ceremonies too.
struct EnableCeremonyOverride : DirectMessage {};
// Ends what EnableCeremonyOverride began. The provider also drops the override in Clean, so a
// tutorial cut off by a change of context doesn't leave it on.
struct DisableCeremonyOverride : DirectMessage {};

struct WaitForDelayResponse : ResponseMessage {};
struct WaitForDelayRequest : RequestMessageFor<WaitForDelayResponse> {
    float delay = 0;  // seconds
};
struct WaitForViewOpenedResponse : ResponseMessage {};
struct WaitForViewOpenedRequest : RequestMessageFor<WaitForViewOpenedResponse> {
    std::string viewName;  // several are separated by "|"
};
struct WaitForViewClosedResponse : ResponseMessage {};
struct WaitForViewClosedRequest : RequestMessageFor<WaitForViewClosedResponse> {
    std::string viewName;
};

struct ExecuteTestTutorialStep : GameplayMessage {};

// --- to the TutorialUxManager ---

struct EnableTutorialUX : GameplayMessage {};

// The three buttons are off by default, so a sender has to switch on each one that the popup
// should offer.
struct TutorialLayoutComponents {
    UniqueId tutorialPopupPosition;
    std::string tutorialTextLocString;
    bool showContinueButton = false;
    bool showCloseButton = false;
    bool showSkipButton = false;
};
struct OpenTutorialPopupViewResponse : ResponseMessage {};
struct OpenTutorialPopupViewRequest : RequestMessageFor<OpenTutorialPopupViewResponse> {
    TutorialLayoutComponents tutorialLayoutComponents;
};
struct CloseTutorialPopupViewResponse : ResponseMessage {};
struct CloseTutorialPopupViewRequest : RequestMessageFor<CloseTutorialPopupViewResponse> {
    bool closeInstant = false;
};
struct PlayTutorialCharacterAnimation : GameplayMessage {
    UniqueId characterAnimationTrigger;
};

struct ShowTutorialArrow : GameplayMessage {
    UniqueId tutorialArrowOrientation;  // where its tip points: "Bottom" stands above the target
    Ref<SceneObject> targetElement;
    UniqueId targetId;
};
struct HideTutorialArrows : GameplayMessage {};
struct ShowTargetedTutorialGesture : GameplayMessage {
    UniqueId tutorialGestureType;
    Ref<SceneObject> targetElement;
    UniqueId targetId;
    float eulerAngle = 0;
};
struct ShowAnchoredTutorialGesture : GameplayMessage {
    UniqueId tutorialGestureType;
    UniqueId anchor;
};
struct HideTutorialGestures : GameplayMessage {};

}  // namespace Velmora
