#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

void CommunicatorBehaviour::OnCreated() {
    SetupCommunicatorCallback();
    Communicator().ApplyCallbacks();
}

void CommunicatorBehaviour::OnUpdate() {
    if (Communicator().HasMessage()) Communicator().ProcessAllMessages();
}

void CommunicatorBehaviour::OnDestroyed() {
    CommunicatorCleanUp();
}

}  // namespace Velmora
