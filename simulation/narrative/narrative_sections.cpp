/*
 * Keeps a story as a tree of sections and carries completions through it. CreateChildren fills
 * each section's queue from one flat list of entities, and the head of a queue is the current
 * child. CompletionCheck walks down along these heads to the section with the completed id, whose
 * OnComplete leaves the parent's queue and sends ProgressToNextNarrative. An episode also owns the
 * mission provider between Start and Stop. Whatever ends as a consequence, such as a chapter after
 * its last episode, goes into the shared synchronousQueue instead of being completed on the spot.
 */
#include "simulation/narrative/narrative_sections.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "messages/progression_analytics.h"
#include "simulation/entities/game_entity.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/narrative/narrative_progress.h"

namespace Velmora {

namespace {

NarrativeProgressionData PlaceOf(const GameEntityPtr& entity) {
    return StaticNarrative::MissionIdToProgressionData(entity->ContentId());
}

}  // namespace

// The order of the entities becomes the order in which the children run.
void BaseNarrativeSection::CreateChildren(std::span<const GameEntityPtr> entities) {
    for (const GameEntityPtr& candidate : entities) {
        // Each child has to be queued at once, because ChapterNarrativeSection::CreateChild asks
        // HasChild() whether the current episode has been reached.
        if (auto child = CreateChild(candidate)) childQueue.push_back(std::move(child));
    }
    if (HasChild()) CurrentChildNarrative()->Start();
    // Every child gets the full list again and picks out its own by level and number.
    for (const auto& child : childQueue) child->CreateChildren(entities);
}

void BaseNarrativeSection::CompletionCheck(const UniqueId& completedId) {
    const auto self = shared_from_this();  // the parent drops a section that is complete
    if (entity->ContentId() != completedId) {
        // Waiting siblings aren't asked, so a completion for one of them has no effect.
        if (HasChild()) CurrentChildNarrative()->CompletionCheck(completedId);
    } else if (tree.progress->IsCurrent(completedId)) {
        // Reached when the progress agrees that this section is the current one, which stops a
        // repeated completion from moving the player on twice.
        OnComplete();
    } else {
        DebugTools::LogError("Receive Completion for {0} when it's not the active narrative, Abort!",
                             completedId);
    }
}

bool BaseNarrativeSection::IsLastChild(const UniqueId& childId) const {
    return childQueue.size() == 1 && childQueue.front()->entity->ContentId() == childId;
}

// Changes nothing in the tree. For the last episode of the last chapter it appends the chapter's
// id and then the story's.
void BaseNarrativeSection::CheckParentCompletion(const UniqueId& childId,
                                                 std::vector<UniqueId>& completed) const {
    if (!IsLastChild(childId)) return;
    completed.push_back(entity->ContentId());
    if (narrativeParent) narrativeParent->CheckParentCompletion(entity->ContentId(), completed);
}

void BaseNarrativeSection::OnComplete() {
    // The parent removes this section and starts the next sibling before the step goes out. Its
    // reference may have been the last one but for the one that CompletionCheck holds.
    if (narrativeParent) narrativeParent->DequeueChild();
    for (const auto& child : std::exchange(childQueue, {})) child->Stop();
    SendCompletionStep(StaticNarrative::LevelOf(entity->ContentId()));
}

void BaseNarrativeSection::DequeueChild() {
    // Taking the front is right because CompletionCheck reaches a section through the heads of the
    // queues alone.
    childQueue.pop_front();
    if (HasChild()) CurrentChildNarrative()->Start();
}

void BaseNarrativeSection::SendCompletionStep(EnumNarrative level) {
    Bus().Send(ProgressToNextNarrative{.narrativeType = level});
}

std::shared_ptr<BaseNarrativeSection> Narrative::CreateChild(const GameEntityPtr& candidate) {
    if (StaticNarrative::LevelOf(candidate->ContentId()) != EnumNarrative::Chapter ||
        PlaceOf(candidate).story != PlaceOf(entity).story)
        return nullptr;
    return std::make_shared<ChapterNarrativeSection>(candidate, this, tree);
}

std::shared_ptr<BaseNarrativeSection> ChapterNarrativeSection::CreateChild(const GameEntityPtr& candidate) {
    const NarrativeProgressionData place = PlaceOf(candidate), own = PlaceOf(entity);
    if (StaticNarrative::LevelOf(candidate->ContentId()) != EnumNarrative::Episode ||
        place.story != own.story || place.chapter != own.chapter)
        return nullptr;
    // Drops the episodes before the current one. With the player at E03, E01 and E02 are refused,
    // E03 is taken as current, and E04 follows because the queue is no longer empty.
    if (!HasChild() && !tree.progress->IsCurrent(candidate->ContentId())) return nullptr;
    return std::make_shared<EpisodeNarrativeSection>(candidate, this, tree);
}

void EpisodeNarrativeSection::Start() {
    SceneObject& object = Application::Current().GetWorld().Create(entity->ContentId().RawValue());
    // The object stays inactive until the provider has its progress and episode, so that
    // activation doesn't find them unset.
    object.SetActive(false);
    narrativeMissionProvider = &object.Add<NarrativeMissionServiceProvider>();
    narrativeMissionProvider->InitializeNarrativeContent(tree.progress, entity);
    object.SetActive(true);
    Bus().Send(ReparentNarrativeMissionServiceProvider{.provider = narrativeMissionProvider});
}

void EpisodeNarrativeSection::Stop() {
    // The exchange makes a second Stop harmless and leaves Missions() empty from here on.
    if (const auto missions = std::exchange(narrativeMissionProvider, nullptr))
        missions->SetToDestroyAtNextSave();
}

void EpisodeNarrativeSection::OnMissionComplete(const UniqueId& missionId) {
    if (!narrativeMissionProvider || !missionId.Is(narrativeMissionProvider->ContentId())) return;
    // The mission number may move on before the episode is completed, since the check for a
    // current episode doesn't look at it.
    SendCompletionStep(EnumNarrative::Mission);
    if (narrativeMissionProvider->CheckAllMissionComplete())
        tree.synchronousQueue.push_back(entity->ContentId());
}

// The provider is released first, then the base class takes the episode out of the chapter's
// queue. The parent is never null here, as episodes are created by a chapter that passes itself.
void EpisodeNarrativeSection::OnComplete() {
    Stop();
    BaseNarrativeSection::OnComplete();

    const GameEntityPtr& chapter = narrativeParent->Entity();
    NarrativeCompleteBroadCast completed{.narrativeType = EnumNarrative::Episode,
                                         .narrativeEntities = {entity}};
    // The queue has already lost this episode, so an empty one means that the chapter ends with
    // it. The chapter is then announced together with the episode, and its own completion is
    // queued.
    if (!narrativeParent->HasChild()) {
        completed.narrativeEntities.push_back(chapter);
        tree.synchronousQueue.push_back(chapter->ContentId());
    }
    MessageCommunicator& communicator = Bus();
    communicator.Broadcast(std::move(completed));
    // The goal is the chapter, even when just one of its episodes has ended.
    GameActionMessage::Broadcast<Tags::NarrativeComplete>(communicator, {chapter->ContentId()});
    AnalyticsMessage::Send(std::make_shared<AnalyticsEpisodeCompleted>(entity->ContentId().RawValue()));
}

}  // namespace Velmora
