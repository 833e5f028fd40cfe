#include "core/application/application_message_service.h"

namespace Velmora {

void ApplicationMessageServiceProvider::OnPauseChanged(bool isPaused) {
    if (isPaused)
        Broadcast(Create<ApplicationPausedBroadcast>());
    else
        Broadcast(Create<ApplicationUnpausedBroadcast>());
}

void ApplicationMessageServiceProvider::OnDestroyed() {
    ProviderFor::OnDestroyed();
    CommunicatorCleanUp();
}

}  // namespace Velmora
