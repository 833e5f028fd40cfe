/*
 * Subscribes a component when it is created, handles its messages before each update and
 * unsubscribes it after destruction.
 */
#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

void CommunicatorBehaviour::BeforeCreated() {
    SetupCommunicatorCallback();
    Communicator().ApplyCallbacks();
}

void CommunicatorBehaviour::BeforeUpdate() {
    ProcessMessages();
}

void CommunicatorBehaviour::AfterDestroyed() {
    CommunicatorCleanUp();
}

}  // namespace Velmora
