/*
 * Decides what follows a tap for the missions: a notice, a story or the missions themselves. The
 * first response names the story, which is then requested; the second tells whether it plays. If
 * it does, a MissionsAfterStory is left in the world to open the missions later, otherwise they
 * open at once. SetCommunicator has to come first, as the other methods use the communicator
 * unchecked.
 */
#include "screens/hud/narrative_mission_button_handler.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/missions.h"
#include "messages/navigation.h"
#include "messages/peep_stories.h"
#include "screens/missions/episode_cards.h"

namespace Velmora {

void NarrativeMissionButtonHandler::SetCommunicator(MessageCommunicator& owners) {
    communicator = &owners;
    owners.AddCallback<GetNarrativePeepStoryResponse>([this](const GetNarrativePeepStoryResponse& response) {
        OnShowNarrativePeepStoryResponse(response);
    });
    owners.AddCallback<ShowPeepStoryResponse>(
        [this](const ShowPeepStoryResponse& response) { OnShowPeepStoryResponse(response); });
}

void NarrativeMissionButtonHandler::DispatchNarrativePeepStoryRequest() {
    communicator->Send(GetNarrativePeepStoryRequest{});
}

void NarrativeMissionButtonHandler::OnShowNarrativePeepStoryResponse(
    const GetNarrativePeepStoryResponse& response) {
    if (response.allMissionsComplete) return DirectNotification::SendDefault(ALL_MISSIONS_COMPLETE_KEY);
    const auto request = Message::Create(ShowPeepStoryRequest{.contentId = response.peepStoryId});
    // A request that nobody receives would bring no response, and the tap would lead nowhere. The
    // missions open directly in that case, as they do without a story.
    if (response.peepStoryId.IsEmpty() || !MessageService::Instance()->HasReceiver(*request))
        return ShowMissionView();
    communicator->Send(request);
}

void NarrativeMissionButtonHandler::OnShowPeepStoryResponse(const ShowPeepStoryResponse& response) {
    if (!response.isPeepStoryPlaying) return ShowMissionView();
    Application::Current().GetWorld().Create("MissionsAfterStory").Add<MissionsAfterStory>();
}

void MissionsAfterStory::SetupCommunicatorCallback() {
    On<AllCeremoniesCompleted>([this] {
        EpisodeCards::OpenMissions();
        Broadcast(MissionViewSeen{});
        // Ends the listening too, so later ceremonies don't open the missions again.
        Object().Destroy();
    });
    On<GameLoadingSaveNotice>([this] { Object().Destroy(); });  // a restart or a journey
}

void NarrativeMissionButtonHandler::ShowMissionView() {
    EpisodeCards::OpenMissions();
    communicator->Broadcast(MissionViewSeen{});
}

}  // namespace Velmora
