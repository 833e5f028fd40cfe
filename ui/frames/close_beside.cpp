#include "ui/frames/close_beside.h"

#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "messages/input_blocking.h"
#include "ui/back_button/android_back_button_behavior.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

bool CloseBeside::IsMeant(const PointerEvent& event, SceneObject& surroundings) {
    // The second half of a double tap on what has opened the window.
    constexpr double DoubleTapSeconds = 0.4;
    const Ref<ViewFrame> frame = surroundings.GetAbove<ViewFrame>();
    const bool hasJustOpened = frame && event.pressTime - frame->ShownSince() < DoubleTapSeconds;
    const bool isBeside = event.pressedOn == Ref(&surroundings);  // not on a counter that lies there
    return isBeside && !hasJustOpened && AndroidBackButtonBehavior::IsPlayerFree();
}

void CloseBeside::OnClick(PointerEvent& event) {
    if (!button->IsActiveAndEnabled() || !button->IsInteractable() || !IsMeant(event, Object())) return;
    ScheduleUiInputPause::Schedule();  // a second tap mustn't meet what lies there
    button->Click();
}

void CloseBeside::Describe(Description& area) {
    area.Add<&CloseBeside::button>();
}

}  // namespace Velmora
