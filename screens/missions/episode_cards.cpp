/*
 * Decides when the title and outro cards of an episode appear and when the mission view reopens
 * after a claim. The messages registered in SetupCommunicatorCallback drive it: the player proxy
 * is requested after loading, and until it arrives no card counts as new. After a claim it waits
 * for the ceremonies to end, asks for the next story and opens the mission view if no story comes
 * first. Cards are recorded in the player's CinematicsSeen, so finding a card new also uses it up.
 */
#include "screens/missions/episode_cards.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/ceremonies.h"
#include "messages/input_blocking.h"
#include "messages/missions.h"
#include "messages/narrative.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"

namespace Velmora {

namespace {

bool AreFirstLessonsOver() {
    // A condition set that can't be found counts as unfinished, so the cards stay away.
    const ConditionSet* const end = ContentAvailabilityService::FindConditionSet(
        Tags::ContentUnlockable, UniqueId("Feature_FinishedFTUE"));
    return end && end->result.Satisfied();
}

}  // namespace

void EpisodeCards::SetupCommunicatorCallback() {
    On<GameLoadingFinishedNotice>([this] { Send(PlayerProxyRequest{}); });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });
    On(&EpisodeCards::OnEpisodeOver);

    On<ResetUIMissionState>([this] { hasJustClaimed = true; });
    // A further ceremony clears the flag, so the missions don't reopen after it.
    On<ActiveCeremonyStarted>([this] { hasJustClaimed = false; });
    On<AllCeremoniesCompleted>(&EpisodeCards::OnCalmAfterClaim);
    On(&EpisodeCards::ShowNextMission);
}

// The claim may just have opened a feature, which presents itself now.
void EpisodeCards::OnCalmAfterClaim() {
    // The flag is cleared even if the other conditions fail, so one claim leads to at most one
    // request.
    if (std::exchange(hasJustClaimed, false) && UxStateManager::IsInCity() && !UxStateManager::IsInLesson() &&
        !IsEpisodeNew())
        Send(GetNarrativePeepStoryRequest{});
}

// A story before it waits for the player's tap.
void EpisodeCards::ShowNextMission(const GetNarrativePeepStoryResponse& next) {
    if (next.allMissionsComplete || !next.peepStoryId.IsEmpty()) return;
    // Who hammers on the claim's button mustn't pay for a skip, or leave the mission unread.
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
    Broadcast(OpenMissionView{});
    Broadcast(MissionViewSeen{});
}

void EpisodeCards::OpenMissions() {
    const Ref<EpisodeCards> cards = Application::Current().GetWorld().FindFirst<EpisodeCards>();
    // IsTitleDue marks the title as seen, so the intro must be opened once it says yes.
    if (cards && cards->IsTitleDue())
        Bus().Send(OpenNarrativeIntroView{});
    else
        Bus().Broadcast(OpenMissionView{});
}

bool EpisodeCards::IsEpisodeNew() const {
    const auto* episode = MissionService::Instance()->CurrentEpisode();
    return episode && episode->NumCompletedMissions() == 0;
}

bool EpisodeCards::IsTitleDue() {
    // IsEpisodeNew comes first: it rules out a missing episode before the id is read.
    return IsEpisodeNew() &&
           IsNewToPlayer(MissionService::Instance()->CurrentEpisode()->NarrativeOwnerUniqueId().RawValue());
}

void EpisodeCards::OnEpisodeOver(const NarrativeCompleteBroadCast& over) {
    if (over.narrativeType != EnumNarrative::Episode || over.narrativeEntities.empty()) return;
    // The suffix keeps the outro apart from title cards, which are stored under an id alone.
    if (IsNewToPlayer(over.narrativeEntities.front()->ContentId().RawValue() + " is over"))
        Send(EnqueueCeremony{.ceremony = std::make_shared<NarrativeOutroCeremony>(over.narrativeEntities)});
}

bool EpisodeCards::IsNewToPlayer(const std::string& card) {
    // While the lessons last nothing is recorded, so a card refused now can still count as new
    // later.
    if (!player || !AreFirstLessonsOver() || player->CinematicsSeen().contains(card)) return false;
    player->CinematicsSeen().insert(card);
    return true;
}

}  // namespace Velmora
