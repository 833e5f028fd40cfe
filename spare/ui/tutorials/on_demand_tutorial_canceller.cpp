/*
 * Links a button's click to the message bus: OnCreated subscribes Cancel, and each click then
 * sends one CancelCurrentTutorialMessage.
 */
#include "spare/ui/tutorials/on_demand_tutorial_canceller.h"

#include "core/messaging/message_service.h"
#include "engine/ui/control.h"
#include "messages/tutorials.h"

namespace Velmora {

void OnDemandTutorialCanceller::OnCreated() {
    // Needs a Button on the same object.
    Object().Get<Button>()->clicked.Add(this, &OnDemandTutorialCanceller::Cancel);
}

void OnDemandTutorialCanceller::Cancel() {
    Bus().Send(CancelCurrentTutorialMessage{});
}

}  // namespace Velmora
