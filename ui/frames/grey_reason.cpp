/*
 * Sends the notification stored under key when a tap meets a control whose Interactable() is
 * false; the Control must be on the same object.
 */
#include "ui/frames/grey_reason.h"

#include "engine/ui/control.h"
#include "messages/dialogs.h"

namespace Velmora {

void GreyReason::OnClick(PointerEvent&) {
    if (!Object().Get<Control>()->Interactable()) DirectNotification::SendDefault(key);
}

void GreyReason::Describe(Description& reason) {
    reason.Add<&GreyReason::key>();
}

}  // namespace Velmora
