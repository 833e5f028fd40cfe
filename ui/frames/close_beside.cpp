#include "ui/frames/close_beside.h"

#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "ui/back_button/android_back_button_behavior.h"

namespace Velmora {

void CloseBeside::OnClick(PointerEvent& event) {
    const bool isBeside = event.pressedOn == Ref(&Object());  // not on a counter that lies there
    if (isBeside && button->IsActiveAndEnabled() && button->IsInteractable() &&
        AndroidBackButtonBehavior::IsPlayerFree())
        button->Click();
}

void CloseBeside::Describe(Description& area) {
    area.Add<&CloseBeside::button>();
}

}  // namespace Velmora
