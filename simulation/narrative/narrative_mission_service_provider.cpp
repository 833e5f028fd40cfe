/*
 * Runs the missions of one episode and keeps the player's place in step with them. TriageMission
 * sorts each mission into a status list by comparing its number with the shared NarrativeProgress,
 * and later changes of the current mission's status are written back there.
 * InitializeNarrativeContent has to come first, since the other methods dereference the progress
 * and the episode entity that it sets. The end comes in two steps: SetToDestroyAtNextSave sets a
 * flag, and the next save drops the record and destroys the object. The container at the bottom
 * parents these objects and clears them away on a restart or a change of city.
 */
#include "simulation/narrative/narrative_mission_service_provider.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/loading/loading_messages.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/progression_analytics.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/modules/missions/narrative_peep_story_module.h"
#include "simulation/narrative/narrative_progress.h"

namespace Velmora {

using enum MissionStatus;

void NarrativeMissionServiceProvider::InitializeNarrativeContent(std::shared_ptr<NarrativeProgress> progress,
                                                                 GameEntityPtr episode) {
    narrativeProgress = std::move(progress);
    narrativeOwnerEntity = std::move(episode);
    // The episode's id without the tag Narrative is both the key of the save record and the filter
    // by which EpisodeNarrativeSection::OnMissionComplete recognises its own missions.
    contentId = UniqueId(UniqueId::Remove(Tags::Narrative, NarrativeOwnerUniqueId()).RawValue());
    maxActiveMissions = MAX_ACTIVE_NARRATIVE_MISSIONS;
    canSaveMissionStatus = true;
}

// Nothing is destroyed here. Asking for a save is what leads to RetrieveSaveData, where the
// removal takes place.
void NarrativeMissionServiceProvider::SetToDestroyAtNextSave() {
    destroyAtNextSave = true;
    MarkAsNeedsSaving();
}

void NarrativeMissionServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    if (!destroyAtNextSave) return MissionServiceProvider::RetrieveSaveData(saves);
    // An entry marked for removal takes the place of the mission lists, so the episode's record
    // disappears with this save.
    saves.emplace_back(std::make_shared<MissionGroupAppSave>(contentId))->MarkAsNeedingRemoval();
    // The provider stops being valid at once, while its object lives on for DESTROY_DELAY.
    isProviderValid = false;
    Application::Current().GetWorld().DestroyLater(Object(), DESTROY_DELAY);
}

UniqueId NarrativeMissionServiceProvider::NarrativeOwnerUniqueId() const {
    return narrativeOwnerEntity->ContentId();
}

int NarrativeMissionServiceProvider::NumCompletedMissions() const {
    return static_cast<int>((*this)[Completed].size());
}

int NarrativeMissionServiceProvider::NumTotalMissions() const {
    std::size_t total = 0;
    for (const MissionStatus status : MissionLists::Statuses) total += (*this)[status].size();
    return static_cast<int>(total);
}

bool NarrativeMissionServiceProvider::CheckAllMissionComplete() const {
    // The first condition keeps a provider without missions, 0 of 0, from counting as complete.
    return NumCompletedMissions() > 0 && NumCompletedMissions() == NumTotalMissions();
}

GameEntityPtr NarrativeMissionServiceProvider::CurrentMission() const {
    // One list is chosen, not both searched: if the chosen one is empty the result is nullptr.
    const auto& list = (*this)[HasNewMissions() ? InProgress : PendingReward];
    return list.empty() ? nullptr : list.front();
}

// A missing mission, module or story each ends in the empty id. An intro is due in either state of
// the current mission, an outro once HasNewMissions() is false.
UniqueId NarrativeMissionServiceProvider::GetNarrativePeepStory() const {
    const GameEntityPtr mission = CurrentMission();
    const auto* module = mission ? mission->GetModule<NarrativePeepStoryModule>() : nullptr;
    const NarrativePeepStory* story = module ? module->TryGetNarrativePeepStory() : nullptr;
    if (!story) return {};
    const auto is = [&](Tag type) {
        return UniqueId::Match(type, UniqueId(story->storyType)).MatchExactly();
    };
    // Who has finished a mission without looking at it still hears how it began.
    const bool isDue =
        is(Tags::NarrativeIntroPeepStory) || (!HasNewMissions() && is(Tags::NarrativeOutroPeepStory));
    return isDue ? UniqueId(story->storyId) : UniqueId();
}

// Compares mission numbers alone, as the provider holds a single episode. With the player at
// mission 3, missions 1 and 2 go to Completed, 4 to Unavailable, and 3 to PendingReward or
// InProgress, depending on the saved status.
void NarrativeMissionServiceProvider::TriageMission(const GameEntityPtr& mission) {
    const int number = StaticNarrative::MissionIdToProgressionData(mission->ContentId()).mission;
    const NarrativeProgressionData& place = narrativeProgress->Current();
    if (number != place.mission)
        return ListOf(number > place.mission ? Unavailable : Completed).push_back(mission);
    if (place.status == PendingReward) return ListOf(PendingReward).push_back(mission);
    ListOf(InProgress).push_back(mission);
    Communicator().Broadcast(NewMissionsActivated{});
}

bool NarrativeMissionServiceProvider::TryActivateNewMissions() {
    // A mission that still waits for its claim also blocks the next one, which keeps the episode
    // strictly sequential.
    if (CurrentMission() || ListOf(Unavailable).empty()) return false;
    // The front is taken, so the order of the Unavailable list is the order of play. It has to be
    // pushed before the erase below removes it.
    ListOf(InProgress).push_back(ListOf(Unavailable).front());
    ListOf(Unavailable).erase(ListOf(Unavailable).begin());
    return true;
}

// The repeated Complete for the last completed mission reaches NarrativeService::OnGameAction,
// which handles it like a fresh completion.
void NarrativeMissionServiceProvider::HandleMissionUpgrade(const MissionLists::List& leftOver) {
    MissionServiceProvider::HandleMissionUpgrade(leftOver);
    // The story has missed a completion, or the content has lost the mission that was running.
    if (!CurrentMission() && !ListOf(Completed).empty())
        GameActionMessage::Broadcast<Tags::Complete>(Communicator(), {ListOf(Completed).back()->ContentId()});
}

void NarrativeMissionServiceProvider::OnMissionPendingReward(const GameEntity& mission) {
    AnalyticsMessage::Send(std::make_shared<AnalyticsMissionCompleted>(mission.ContentId().RawValue(),
                                                                       NarrativeOwnerUniqueId().RawValue()));
    OnMissionChanged(mission, PendingReward);
}

void NarrativeMissionServiceProvider::OnPendingRewardMissionReactivated(const GameEntity& mission) {
    OnMissionChanged(mission, InProgress);
}

// A mission other than the one at the player's place leaves the progress untouched, so a late
// change of an older mission can't overwrite the current status.
void NarrativeMissionServiceProvider::OnMissionChanged(const GameEntity& mission, MissionStatus status) {
    if (StaticNarrative::MissionIdToProgressionData(mission.ContentId())
            .IsSameMission(narrativeProgress->Current()))
        narrativeProgress->SetMissionStatus(status);
}

void NarrativeMissionContainer::SetupCommunicatorCallback() {
    On<ReparentNarrativeMissionServiceProvider>(
        [this](const ReparentNarrativeMissionServiceProvider& message) {
            if (!message.provider) return;
            message.provider->Object().SetParent(&Object());
            adopted.push_back(message.provider);
        });
    OnAny<GameLoadingNeedRestart, GameLoadingChangeContextNotice>(&NarrativeMissionContainer::Clean);
}

void NarrativeMissionContainer::Clean() {
    // The list is emptied before the first Destroy, so a second Clean finds nothing left to
    // destroy.
    for (const auto& provider : std::exchange(adopted, {})) {
        if (provider) provider->Object().Destroy();
    }
}

}  // namespace Velmora
