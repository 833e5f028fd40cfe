#include "core/services/provider_communicator_behaviour.h"

namespace Velmora {

void ProviderCommunicatorBehaviour::OnCreated() {
    SetupCommunicatorCallback();
    Communicator().ApplyCallbacks();
    ServiceProviderBehaviour::OnCreated();
}

void ProviderCommunicatorBehaviour::OnUpdate() {
    if (Communicator().HasMessage()) Communicator().ProcessAllMessages();
}

void ProviderCommunicatorBehaviour::OnDestroyed() {
    ServiceProviderBehaviour::OnDestroyed();
    CommunicatorCleanUp();
}

}  // namespace Velmora
