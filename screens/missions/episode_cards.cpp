#include "screens/missions/episode_cards.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/input_blocking.h"
#include "messages/narrative.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/narrative/narrative_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr double SecondsBetweenEpisodes = 2;

bool AreFirstLessonsOver() {
    const ConditionSet* const end = ContentAvailabilityService::FindConditionSet(
        Tags::ContentUnlockable, UniqueId("Feature_FinishedFTUE"));
    return end && end->result.Satisfied();
}

}  // namespace

void EpisodeCards::SetupCommunicatorCallback() {
    On<GameLoadingFinishedNotice>([this] {
        Send(PlayerProxyRequest{});
        const NarrativeProgressionData& place =
            NarrativeService::Instance()->GetFirstValidProvider()->Progress().Current();
        isEpisodeOver = place.chapter > 1 || place.episode > 1;
        rest.Begin();
    });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });
    On(&EpisodeCards::OnEpisodeOver);
    On<GameLoadingSaveNotice>([this] { isEpisodeOver = false; });  // a restart or a journey
    missions.SetCommunicator(Communicator());
}

void EpisodeCards::OpenMissions() {
    const Ref<EpisodeCards> cards = Application::Current().GetWorld().FindFirst<EpisodeCards>();
    const std::string title = cards ? cards->DueTitle() : "";
    if (title.empty()) return Bus().Broadcast(OpenMissionView{});
    cards->player->CinematicsSeen().insert(title);
    Bus().Send(OpenNarrativeIntroView{});
}

std::string EpisodeCards::DueTitle() const {
    const auto* episode = MissionService::Instance()->CurrentEpisode();
    if (!episode || episode->NumCompletedMissions() > 0) return "";
    const std::string title = episode->NarrativeOwnerUniqueId().RawValue();
    return IsNewToPlayer(title) ? title : "";
}

void EpisodeCards::OnUpdate() {
    if (!isEpisodeOver) return;
    if (ViewManager::Instance().HasInstance(View::NotificationDialogView))
        rest.Begin();  // it would lie over the title
    if (!rest.HasLasted(SecondsBetweenEpisodes)) return;
    isEpisodeOver = false;
    if (DueTitle().empty()) return;
    // The title comes unasked, and a tap that was meant for the city mustn't close it.
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::OneSecond);
    missions.DispatchNarrativePeepStoryRequest();
}

void EpisodeCards::OnEpisodeOver(const NarrativeCompleteBroadCast& over) {
    if (over.narrativeType != EnumNarrative::Episode || over.narrativeEntities.empty()) return;
    const std::string card = over.narrativeEntities.front()->ContentId().RawValue() + " is over";
    if (!IsNewToPlayer(card)) return;
    player->CinematicsSeen().insert(card);
    isEpisodeOver = true;
    rest.Begin();
    Send(EnqueueCeremony{.ceremony = std::make_shared<NarrativeOutroCeremony>(over.narrativeEntities)});
}

bool EpisodeCards::IsNewToPlayer(const std::string& card) const {
    return player && AreFirstLessonsOver() && !player->CinematicsSeen().contains(card);
}

}  // namespace Velmora
