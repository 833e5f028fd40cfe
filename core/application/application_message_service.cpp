/*
 * Turns a change of the pause state into one of two broadcasts, paused or unpaused.
 */
#include "core/application/application_message_service.h"

namespace Velmora {

void ApplicationMessageServiceProvider::OnPauseChanged(bool isPaused) {
    if (isPaused)
        Broadcast(ApplicationPausedBroadcast{});
    else
        Broadcast(ApplicationUnpausedBroadcast{});
}

}  // namespace Velmora
