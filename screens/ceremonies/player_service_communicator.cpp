/*
 * Queues the player's profile ceremony once two messages have both arrived, in either order.
 */
#include "screens/ceremonies/player_service_communicator.h"

#include "messages/player.h"
#include "screens/ceremonies/feature_ceremonies.h"

namespace Velmora {

void PlayerServiceCommunicator::SetupCommunicatorCallback() {
    On<PlayerProfileEditMessage>([this] { Note(isCeremonyReady); });
    On<CutsceneViewExit>([this] { Note(isCutsceneFinished); });
}

void PlayerServiceCommunicator::Note(bool& flag) {
    flag = true;
    if (!isCeremonyReady || !isCutsceneFinished) return;
    // Clearing both makes the next ceremony wait for both messages again; a repeat before that
    // just sets its flag once more.
    isCeremonyReady = isCutsceneFinished = false;
    Send(EnqueueCeremony{.ceremony = std::make_shared<PlayerProfileCeremony>()});
}

}  // namespace Velmora
