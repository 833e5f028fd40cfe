/*
 * Keeps the player's place in the story of the open city and turns finished missions and sections
 * into progress, reports and save data. A completion enters through NarrativeCompletionReceived
 * and is handed to the story or its current episode; what ends as a result is taken from the queue
 * in the tree state, one id at a time, and ProgressToNext moves the place. The record that
 * LoadData read is kept whole, because RetrieveSaveData has to write the places of the other
 * cities back along with the current one.
 */
#include "simulation/narrative/narrative_service_provider.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "data/save/protocol_app_save.h"
#include "messages/analytics.h"
#include "services/analytics/attribution_events.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/narrative/narrative_service.h"

namespace Velmora {

namespace {

using NarrativeAppSave = ProtocolAppSave<NarrativeSave>;

// A saved status without a counterpart in MissionStatus counts as InProgress, so the place stays
// usable.
NarrativeProgressionData FromSave(const UniqueId& city, const NarrativeInProgressSave& saved) {
    const auto status = MissionStatusExtensions::FromSave(saved.missionStatus);
    return {
        saved.story, saved.chapter, saved.episode, saved.mission, status.value_or(MissionStatus::InProgress),
        city};
}

}  // namespace

void NarrativeServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    NarrativeService::ReceiveIdentificationFor(*this, action);
}

// Goes down from story to chapter to episode and gives null as soon as one of them is missing, for
// instance before InitializeHierarchy or after Clean.
EpisodeNarrativeSection* NarrativeServiceProvider::CurrentEpisode() const {
    const BaseNarrativeSection* chapter = story ? story->CurrentChildNarrative() : nullptr;
    return chapter ? static_cast<EpisodeNarrativeSection*>(chapter->CurrentChildNarrative()) : nullptr;
}

void NarrativeServiceProvider::InitializeHierarchy(GameEntityPtr storyEntity,
                                                   std::vector<GameEntityPtr> children) {
    // The order matters: CreateChildren gets the list already sorted, and the report needs the
    // finished tree to find its episode.
    MissionRules::Sort(children);
    story = std::make_shared<Narrative>(std::move(storyEntity), nullptr, tree);
    story->CreateChildren(children);
    SendNarrativeReport();
}

void NarrativeServiceProvider::NarrativeCompletionReceived(const UniqueId& id) {
    // Ids of sections go to the story and ids that parse as a mission go to the current episode;
    // other ids are ignored without a log.
    if (id.Is(Tags::Narrative)) {
        if (story) story->CompletionCheck(id);
    } else if (StaticNarrative::MissionIdToProgressionData(id).IsValid()) {
        if (auto* episode = CurrentEpisode())
            episode->OnMissionComplete(id);
        else
            DebugTools::LogError(
                "no episode was found on mission completion, possible narrative reward loss");
    }
}

UniqueId NarrativeServiceProvider::TakeQueuedCompletion() {
    if (tree.synchronousQueue.empty()) return {};
    const UniqueId id = tree.synchronousQueue.front();
    tree.synchronousQueue.pop_front();
    return id;
}

void NarrativeServiceProvider::ProgressToNext(EnumNarrative level) {
    if (level == EnumNarrative::Mission) {
        ++missionsCompleted;
        Progress().ProgressToNextMission();
        SendMissionsCompletedReport();
    } else if (level == EnumNarrative::Episode) {
        // Has to come before the progress moves on, since it reads the number of the episode that
        // has just ended.
        AttributionEpisodeComplete::DispatchAttributionEpisodeCompleteEvent(Progress().Current().episode);
        Progress().ProgressToNextEpisode();
    } else if (level == EnumNarrative::Chapter) {
        Progress().ProgressToNextChapter();
    }
    MarkAsNeedsSaving();
    SendNarrativeReport();
}

void NarrativeServiceProvider::SendNarrativeIntroViewed() const {
    Bus().Broadcast(NarrativeIntroViewed{.introViewed = lastNarrativeIntroViewed});
}

void NarrativeServiceProvider::SendMissionsCompletedReport() const {
    Bus().Send(AnalyticsMissionsCompletedCountReport{.count = missionsCompleted});
}

void NarrativeServiceProvider::SendNarrativeReport() const {
    const auto* episode = CurrentEpisode();
    // Without a current episode there is nothing to name, so no report is sent.
    if (!episode) return;
    Bus().Send(AnalyticsNarrativeReport{
        .episode = episode->Entity()->ContentId().RawValue(),
        .mission = Progress().GetCurrentProgressId(EnumNarrative::Mission).RawValue()});
}

// --- the record ---

void NarrativeServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<NarrativeAppSave>());
}

void NarrativeServiceProvider::LoadData(const LoadDataResponse& response) {
    loaded = response.Get<NarrativeAppSave>().data;
    missionsCompleted = loaded->missionsCompleted;
    lastNarrativeIntroViewed = AppSave::RetrieveUniqueId(loaded->LastNarrativeIntroViewed);

    // The record's maps are keyed by the hash of the city's id, not by the id itself.
    const std::int32_t city = Progress().Current().context.GetHashCode();
    const auto& places = loaded->NarrativeInProgressSaves;
    if (places.empty()) Progress().SetMissionStatus(MissionStatus::InProgress);
    // A city without an entry leaves the progress untouched; its last completed story then falls
    // back to 0.
    if (places.contains(city)) Progress().UpdateProgress(FromSave({}, places.at(city)));
    lastCompletedStory =
        loaded->lastCompletedStories.contains(city) ? loaded->lastCompletedStories.at(city) : 0;
    SendMissionsCompletedReport();
}

OrderedMap<UniqueId, NarrativeProgressionData> NarrativeServiceProvider::ProgressionPerContext() const {
    OrderedMap<UniqueId, NarrativeProgressionData> places;
    if (loaded) {
        for (const auto& [hash, saved] : loaded->NarrativeInProgressSaves) {
            const UniqueId city = AppSave::RetrieveUniqueId(hash);
            places[city] = FromSave(city, saved);
        }
    }
    // Comes last so that the live place of the open city replaces the older one from the record.
    // Before a record is loaded it is the sole entry.
    places[Progress().Current().context] = Progress().Current();
    return places;
}

void NarrativeServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before LoadData, or after Clean, there are no places of other cities to carry over, and a
    // record written now would lack them.
    if (!loaded) return;
    const auto record = NewSave<NarrativeAppSave>();
    NarrativeSave& data = record->data;
    data.lastCompletedStories = loaded->lastCompletedStories;
    data.NarrativeInProgressSaves = loaded->NarrativeInProgressSaves;

    const NarrativeProgressionData& place = Progress().Current();
    const std::int32_t city = record->SaveUniqueId(place.context);
    data.missionsCompleted = missionsCompleted;
    data.LastNarrativeIntroViewed = record->SaveUniqueId(lastNarrativeIntroViewed);
    data.lastCompletedStories[city] = lastCompletedStory;
    NarrativeInProgressSave& saved = data.NarrativeInProgressSaves[city];
    saved.story = place.story;
    saved.chapter = place.chapter;
    saved.episode = place.episode;
    saved.mission = place.mission;
    saved.missionStatus = MissionStatusExtensions::ToSave(place.status);
    saves.push_back(record);
}

void NarrativeServiceProvider::Clean() {
    story = nullptr;
    tree.synchronousQueue.clear();
    loaded.reset();
    Progress().ResetProgress();
}

}  // namespace Velmora
