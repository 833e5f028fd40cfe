/*
 * Ties a provider's communicator to the component's life: callbacks are set up before they are
 * applied, and cleanup waits until the provider has unregistered.
 */
#include "core/services/provider_communicator_behaviour.h"

namespace Velmora {

void ProviderCommunicatorBehaviour::BeforeCreated() {
    SetupCommunicatorCallback();
    Communicator().ApplyCallbacks();
}

void ProviderCommunicatorBehaviour::BeforeUpdate() {
    ProcessMessages();
}

void ProviderCommunicatorBehaviour::AfterDestroyed() {
    ServiceProviderBehaviour::AfterDestroyed();
    CommunicatorCleanUp();
}

}  // namespace Velmora
