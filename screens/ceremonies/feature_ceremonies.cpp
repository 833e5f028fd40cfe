/*
 * Starts and cleans up the ceremonies of various features, chiefly by sending messages that open
 * or close their screens. The profile and the satisfaction popup complete themselves when their
 * closing message arrives, and report the UI as ready on their own.
 */
#include "screens/ceremonies/feature_ceremonies.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/player.h"

namespace Velmora {

void NarrativeOutroCeremony::OnCleanCeremony() {
    GameActionMessage::Broadcast<Tags::Close>(Communicator(), {ConstsFilter::NarrativeOutroCeremony});
}

// Its screen queued it, and may have gone while other ceremonies played.
void MissionCompleteCeremony::OnStartCeremony() {
    const auto started = Create<MissionCompleteCeremonyStarted>();
    // Without a receiver nothing would react to the start, and the ceremony would hold up those
    // behind it, so it ends at once.
    if (MessageService::Instance()->HasReceiver(*started))
        Send(started);
    else
        CompleteCeremony();
}

void OrvaneCeremony::OnStartCeremony() {
    Broadcast(OpenOrvaneView{});
}

void OrvaneCeremony::OnCleanCeremony() {
    Broadcast(CloseOrvaneView{});
}

void CityProblemCompleteCeremony::OnCleanCeremony() {
    GameActionMessage::Broadcast<Tags::CompleteMinigame>(Communicator(), {minigameId}, gamesWon);
}

void PlayerProfileCeremony::OnStartCeremony() {
    // Subscribes before the view opens, so that even an immediate close is heard.
    On<ClosePlayerProfileView>([this] { CompleteCeremony(); });
    Broadcast(OpenPlayerProfileView{});
    Broadcast(CeremonyUIReady{});  // its view has no link that would say so
}

void UserSatisfactionCeremony::OnStartCeremony() {
    On<UserSatisfactionClosed>([this] { CompleteCeremony(); });
    Broadcast(TriggerUserSatisfactionPopup{});
    Broadcast(CeremonyUIReady{});
}

void UserSatisfactionCeremony::OnCleanCeremony() {
    CeremonyInputBlockerProxy::DeactivateBlocker();
}

}  // namespace Velmora
