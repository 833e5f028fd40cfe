/*
 * Turns tutorial rows into messages that block or free input and that show or hide arrows,
 * gestures and highlights. OnExecute either tells its message and calls End itself, or calls
 * Locate when the message needs the scene object. In the second case the base class receives the
 * answer, hands the object to OnReceiveUniqueIdLocation and then calls End, so those methods don't
 * end the step themselves. Except when everything is cleared, the row's tag picks the message, and
 * its target, value and quantity fill it in.
 */
#include "features/tutorials/steps/step_kinds.h"
#include "features/tutorials/tutorial_messages.h"
#include "features/tutorials/ux/input_blocker_data.h"
#include "messages/input.h"
#include "messages/input_blocking.h"

namespace Velmora {

void InputControlTutorialStep::OnExecute() {
    if (IsTutorialStepId(Tags::EnableInput)) return Locate(TargetId());
    // The results of these two go unused because the chain below tests both tags again. A
    // DisableAllInputs step sends DisableAllInputsMessage here and
    // DisableTemporaryBuildingSelectionExit there, and only then ends.
    Tell(Tags::DisableAllInputs, DisableAllInputsMessage{});
    Tell(Tags::EnableAllInputs, EnableAllInputsMessage{});
    // The first tag that fits sends its message and stops the chain, so the order matters if a
    // step fits more than one of them.
    if (Tell(Tags::DisableAllInputs, DisableTemporaryBuildingSelectionExit{}) ||
        Tell(Tags::EnableAllInputs, RestoreBuildingSelectionExit{}) ||
        Tell(Tags::EnableBuildingSwitch, EnableBuildingSwitch{}) ||
        Tell(Tags::DisableBuildingSwitch, DisableBuildingSwitch{}) ||
        Tell(Tags::EnableBuildingInteractions, EnableBuildingInteractions{}) ||
        Tell(Tags::DisableBuildingInteractions, DisableBuildingInteractions{}) ||
        Tell(Tags::EnableEnterBuildingPlacement, EnableEnterBuildingPlacement{}) ||
        Tell(Tags::DisableEnterBuildingPlacement, DisableEnterBuildingPlacement{}) ||
        Tell(Tags::EnablePropertyInteractions, EnablePropertyInteractions{}) ||
        Tell(Tags::DisablePropertyInteractions, DisablePropertyInteractions{}) ||
        Tell(Tags::EnableAllUIInputs, EnableAllUIDirect{}) ||
        Tell(Tags::DisableAllUIInputs, DisableAllUIDirect{}))
        End();
}

// Reached only for EnableInput, the one tag that OnExecute has located.
void InputControlTutorialStep::OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) {
    Communicator().Broadcast(EnableInputMessage{.uniqueId = id});
    Communicator().Send(InputBlockerData::WindowOn(object));
}

void TutorialArrowControlStep::OnExecute() {
    if (IsTutorialStepId(Tags::ShowTutorialArrow))
        Locate(TargetId());
    else if (Tell(Tags::HideTutorialArrows, HideTutorialArrows{}))
        End();
}

void TutorialArrowControlStep::OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) {
    // An empty value in the row means "Bottom"; any other value is passed on as the orientation.
    Communicator().Broadcast(
        ShowTutorialArrow{.tutorialArrowOrientation = UniqueId(StepValue().empty() ? "Bottom" : StepValue()),
                          .targetElement = &object,
                          .targetId = id});
}

void TutorialGestureControlStep::OnExecute() {
    const std::string& type = StepValue();
    // These four kinds need the object itself. Any other kind gets by with the target's id as its
    // anchor.
    const bool hasTarget =
        type == "Press" || type == "PressInverted" || type == "Drag" || type == "DragInverted";
    // This has to come before the anchored case, which tests the same tag: a "Press" would
    // otherwise be shown by its anchor alone and the step would end without a lookup.
    if (IsTutorialStepId(Tags::ShowTutorialGesture) && hasTarget)
        Locate(TargetId());
    else if (Tell(Tags::ShowTutorialGesture,
                  ShowAnchoredTutorialGesture{.tutorialGestureType = UniqueId(type), .anchor = TargetId()}) ||
             Tell(Tags::HideTutorialGestures, HideTutorialGestures{}))
        End();
}

void TutorialGestureControlStep::OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) {
    // The row's quantity serves as the angle here; the anchored message carries none.
    Communicator().Broadcast(ShowTargetedTutorialGesture{.tutorialGestureType = UniqueId(StepValue()),
                                                         .targetElement = &object,
                                                         .targetId = id,
                                                         .eulerAngle = StepQuantity()});
}

// What is highlighted may be hidden by now, and can't be located then.
void TutorialHighlightUIElementStep::OnExecute() {
    if (Tell(Tags::RemoveHighlightUIElement, RemoveHighlightUIElementMessage{.uniqueId = TargetId()}))
        End();
    else
        Locate(TargetId());
}

void TutorialHighlightUIElementStep::OnReceiveUniqueIdLocation(const UniqueId& id, SceneObject& object) {
    // The tag is tested once more, since OnExecute locates for whatever isn't a removal. The step
    // ends afterwards even if nothing was told.
    Tell(Tags::HighlightUIElement, HighlightUIElementMessage{.uniqueId = id, .targetElement = &object});
}

void TutorialClearControlStep::OnExecute() {
    Communicator().Send(EnableAllInputsMessage{});
    Communicator().Broadcast(HideTutorialArrows{});
    Communicator().Broadcast(HideTutorialGestures{});
    End();
}

}  // namespace Velmora
