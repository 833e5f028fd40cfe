/*
 * Decides whether a citizen story may be shown, queues it as a ceremony and keeps a record of the
 * viewed ones for each city. The service handles the messages, and the provider holds the state.
 * Opening a session sets the city; the end of loading asks for the story entities and the saved
 * record, whose answers fill stories and peepStoriesViewed. TryShowPeepStory relies on both, and a
 * change of context empties them.
 */
#include "screens/stories/peep_story_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/unique_id.h"
#include "data/save/protocol_app_save.h"
#include "engine/assets/field_kinds.h"
#include "messages/game_session.h"
#include "messages/peep_stories.h"
#include "schema/save/peep_stories/peep_story_save.h"
#include "screens/ceremonies/cutscene_ceremony.h"
#include "services/profiler/bench_mark.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/stories/peep_story_module.h"

namespace Velmora {

namespace {

// The file name begins with the city's id, so each city has a record of its own. Story ids are
// converted by SaveUniqueId on the way out and by RetrieveUniqueId on the way back.
class PeepStoryAppSave : public ProtocolAppSave<PeepStorySave> {
public:
    explicit PeepStoryAppSave(const UniqueId& city) : contentId(city) { data.uniqueId = SaveUniqueId(city); }

    std::string Filename() const override { return contentId.RawValue() + "_PeepStory_PeepStorySave"; }
    const UniqueId& ContentId() const { return contentId; }

    void AddToSave(const PeepStoryServiceProvider& provider) {
        for (const UniqueId& id : provider.peepStoriesViewed)
            data.peepStoriesViewed.push_back(SaveUniqueId(id));
    }
    // Adds to the provider's list and doesn't replace it, so the list should be empty before;
    // otherwise ids would be there twice and be saved twice.
    void LoadTo(PeepStoryServiceProvider& provider) const {
        for (const auto hash : data.peepStoriesViewed) provider.AddViewedPeepStory(RetrieveUniqueId(hash));
    }

private:
    UniqueId contentId;
};

}  // namespace

void PeepStoryService::SetupCommunicatorCallback() {
    On<ShowPeepStoryRequest>([this](const ShowPeepStoryRequest& request) {
        auto* provider = GetFirstValidProvider();
        // A reply is sent in every case; without a provider it says that no story is playing.
        Reply(request, {.isPeepStoryPlaying = provider && provider->TryShowPeepStory(request.contentId)});
    });
    On(&PeepStoryService::OnStoriesLoaded);
    OnLoadResponse(&PeepStoryService::OnRecordLoaded);
    On<GameSessionOpen>([this](const GameSessionOpen& session) {
        // Kept in the service too, because LoadStories and OnRecordLoaded check the city here,
        // while the provider uses its copy to name the saves.
        currentSessionContext = session.sessionContext;
        if (auto* provider = GetFirstValidProvider()) provider->currentSessionId = currentSessionContext;
    });
    On<GameLoadingFinalizeNotice>(&PeepStoryService::LoadStories);
    On<GameLoadingChangeContextNotice>([this] {
        if (auto* provider = GetFirstValidProvider()) provider->Clean();
    });
}

void PeepStoryService::LoadStories() {
    // Outside a city nothing is requested, and no loading status is reported either.
    if (!currentSessionContext.Is(Tags::CityName)) return;
    // The tag is added to a copy, so currentSessionContext stays the plain city id that
    // OnRecordLoaded compares with.
    Send(RequestEntities({UniqueId(currentSessionContext).AddTag(Tags::PeepStory)},
                         TagMatchResultType::MatchFull));
    SendRequestForLoading();
    TaskLoadingMessage::SendStatusUpdate<PeepStoryService>(LoadingTrackingStatus::StartedLoading);
}

void PeepStoryService::OnStoriesLoaded(const GameEntityByIdResponse& response) {
    if (auto* provider = GetFirstValidProvider()) provider->OnPeepStoryEntitiesLoaded(response.content);
    // Sent even without a provider, so that the StartedLoading of LoadStories is always followed
    // up once the entities arrive. It doesn't wait for the saved record.
    TaskLoadingMessage::SendStatusUpdate<PeepStoryService>(LoadingTrackingStatus::Finished);
}

void PeepStoryService::OnRecordLoaded(const LoadDataResponse& response) {
    auto* provider = GetFirstValidProvider();
    const auto& record = response.Get<PeepStoryAppSave>();
    // A record may arrive after the session has moved to another city; its stories must not count
    // as viewed there.
    if (provider && record.ContentId() == currentSessionContext) record.LoadTo(*provider);
}

void PeepStoryServiceProvider::Describe(Description& provider) {
    provider.Add<&PeepStoryServiceProvider::peepStoryCutscene>();
}

// Returns true only if the story was queued by this call. A viewed or unknown story gives false
// and changes nothing.
bool PeepStoryServiceProvider::TryShowPeepStory(const UniqueId& storyId) {
    if (std::ranges::find(peepStoriesViewed, storyId) != peepStoriesViewed.end()) return false;
    // Null both for an id that isn't loaded and for an entity without the module. Past this check
    // stories.at can't throw.
    if (!GetPeepStoryModule(storyId)) {
        DebugTools::LogError("[PeepStoryServiceProvider] - PeepStory for id {0} does not exist", storyId);
        return false;
    }
    MessageCommunicator& bus = Bus();
    GameActionMessage::Broadcast<Tags::Open>(bus, {UniqueId::Create<Tags::PeepStoryCeremony>()});
    bus.Send(EnqueueCeremony{.ceremony = std::make_shared<CutsceneCeremony>(storyId, peepStoryCutscene, false,
                                                                            BenchMarkId::PeepStoryCutScene,
                                                                            stories.at(storyId))});
    // Noted at once and not when the ceremony ends, so a second request for the same story gets
    // false even while the first still waits in the queue.
    AddViewedPeepStory(storyId);
    SetNeedsSaving(true);
    return true;
}

PeepStoryModule* PeepStoryServiceProvider::GetPeepStoryModule(const UniqueId& storyId) const {
    return stories.contains(storyId) ? stories.at(storyId)->GetModule<PeepStoryModule>() : nullptr;
}

void PeepStoryServiceProvider::OnPeepStoryEntitiesLoaded(const std::vector<GameEntityPtr>& entities) {
    // An entity that comes again under the same id replaces the former one.
    for (const GameEntityPtr& entity : entities) stories[entity->ContentId()] = entity;
}

void PeepStoryServiceProvider::Clean() {
    peepStoriesViewed.clear();
    stories.clear();
    SetNeedsSaving(false);  // the empty list must not replace the city's record
}

// Writes the whole list each time, not just the stories viewed since the last save.
void PeepStoryServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto record = NewSave<PeepStoryAppSave>(currentSessionId);
    record->AddToSave(*this);
    saves.push_back(record);
}

void PeepStoryServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    // This record carries only the city's id; its list is filled by loading and comes back through
    // OnRecordLoaded.
    saves.push_back(std::make_shared<PeepStoryAppSave>(currentSessionId));
}

}  // namespace Velmora
