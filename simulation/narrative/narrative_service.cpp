/*
 * Connects the messages of loading and play to the provider that holds the progress and the tree
 * of sections. Loading runs in a fixed order: the opened session sets the city, the records are
 * loaded, and the final notice requests the story entity, then the entities of the current
 * chapter, from which BuildStory sets up the hierarchy. During play, each Complete action goes to
 * the provider, and the completions that it queues are broadcast in turn. A completed chapter
 * leads back to the request for the story.
 */
#include "simulation/narrative/narrative_service.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/game_session.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// Two distinct types of the same shape let the subscriptions tell the two replies apart.
struct StoryEntityResponse : GameEntityByIdResponse {};
struct ChapterEntitiesResponse : GameEntityByIdResponse {};

namespace {

void ReportLoading(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<NarrativeService>(status);
}

}  // namespace

// Throws instead of returning null, so the callers can use the result without a check.
NarrativeServiceProvider& NarrativeService::Provider() const {
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("NarrativeService has no provider");
    return *provider;
}

void NarrativeService::SetupCommunicatorCallback() {
    SaveOnMandatorySave();
    On<GameSessionOpen>([this](const GameSessionOpen& open) {
        Provider().Progress().UpdateSessionContext(open.sessionContext);
    });
    LoadOn<GameLoadingGameplayNotice>(&NarrativeService::OnRecordsLoaded);
    On<GameLoadingFinalizeNotice>([this] {
        // Has to precede RequestStory, which may report Finished right away.
        ReportLoading(LoadingTrackingStatus::StartedLoading);
        RequestStory();
    });
    On<GameLoadingChangeContextNotice>([this] { Provider().Clean(); });
    On(&NarrativeService::OnStory);
    On(&NarrativeService::OnChapter);

    On(&NarrativeService::OnGameAction);
    On(&NarrativeService::OnProgressToNextNarrative);
    On<NarrativeIntroViewed>([this](const NarrativeIntroViewed& viewed) {
        Provider().lastNarrativeIntroViewed = viewed.introViewed;
    });
    On<GetNarrativeProgressionRequest>([this](const GetNarrativeProgressionRequest& request) {
        Reply(request, {.progressions = Provider().ProgressionPerContext()});
    });
}

void NarrativeService::RequestStory() {
    const NarrativeProgress& progress = Provider().Progress();
    const NarrativeProgressionData& place = progress.Current();
    if (!progress.IsValid()) {
        DebugTools::LogError(
            "Narrative progress is currently invalid. You cannot get missions with an invalid narrative "
            "progress.\nContext: {0}\nProvider:{1}\nStory:{2}\nChapter:{3}\nEpisode:{4}\n",
            place.context, Provider().Name(), place.story, place.chapter, place.episode);
    }
    const UniqueId id = progress.GetCurrentProgressId(EnumNarrative::Story);
    // Besides an invalid place, a missing city or a story number past the last tag ends the
    // request. Finished is still reported, so the task isn't left open.
    if (!progress.IsValid() || place.context.IsEmpty() || id.IsEmpty())
        return ReportLoading(LoadingTrackingStatus::Finished);
    Send(Synchronous(RequestEntities<StoryEntityResponse>({id}, TagMatchResultType::MatchExact)));
}

void NarrativeService::OnStory(const StoryEntityResponse& response) {
    if (response.content.empty()) {
        Provider().OnStoryMissing();
        return ReportLoading(LoadingTrackingStatus::Finished);
    }
    // Kept in a member because the chapter's entities arrive in a second reply; BuildStory takes
    // it out again.
    storyEntity = response.content.front();
    const UniqueId filter = Provider().Progress().GetChapterContentFilter();
    // Empty when the chapter number has gone past the last tag. Nothing is requested then, and the
    // story is built without children, which completes it.
    if (filter.IsEmpty()) return BuildStory({});
    Send(Synchronous(RequestEntities<ChapterEntitiesResponse>({filter}, TagMatchResultType::MatchFull)));
}

void NarrativeService::OnChapter(const ChapterEntitiesResponse& response) {
    BuildStory(response.content);
}

void NarrativeService::BuildStory(std::vector<GameEntityPtr> children) {
    // This and the id have to be read first, since the call below moves both the children and the
    // story entity away.
    const bool isOver = children.empty();
    const UniqueId storyId = storyEntity->ContentId();
    Provider().InitializeHierarchy(std::exchange(storyEntity, nullptr), std::move(children));
    ReportLoading(LoadingTrackingStatus::Finished);
    // Comes last because the action returns through OnGameAction to the provider, which needs the
    // new hierarchy by then.
    if (isOver) GameActionMessage::BroadcastSynchronous<Tags::Complete>(Communicator(), {storyId}, -1);
}

void NarrativeService::OnGameAction(const GameActionMessage& action) {
    if (!ConstsFilter::Complete.Match(action.Verb()).MatchExactly()) return;
    Provider().NarrativeCompletionReceived(action.Goal());
    // Asks again after each broadcast, because handling one completion can queue another. The last
    // mission of a chapter queues its episode, and the episode's Complete then queues the chapter.
    for (UniqueId next; !(next = Provider().TakeQueuedCompletion()).IsEmpty();)
        GameActionMessage::BroadcastSynchronous<Tags::Complete>(Communicator(), {next}, -1);
}

void NarrativeService::OnProgressToNextNarrative(const ProgressToNextNarrative& step) {
    // The provider is saved in this same update, when all steps of one completion have been taken.
    Provider().ProgressToNext(step.narrativeType);
    // The tree was built from the entities of one chapter, so the next chapter needs a new
    // request. It has to follow ProgressToNext, as its filter is made from the player's place.
    if (step.narrativeType == EnumNarrative::Chapter) RequestStory();
}

}  // namespace Velmora
