// Queues, starts and ends. How a running tutorial moves on is in tutorial_service_provider_steps.cpp.
#include "features/tutorials/tutorial_service_provider.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/unique_id.h"
#include "data/save/save_soon.h"
#include "features/tutorials/tutorial_events.h"
#include "features/tutorials/tutorial_messages.h"
#include "features/tutorials/tutorial_service.h"
#include "messages/camera.h"
#include "messages/doobers.h"
#include "messages/input_blocking.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "schema/database/tutorials/tutorial_step_infos.h"

namespace Velmora {

// --- loading and saving ---

void TutorialServiceProvider::ContextLoadingStarted(const UniqueId& context) {
    // Also stands in for a missing context in actions, and for tutorials whose context is empty or
    // global.
    currentContext = context;
    isContextLoaded = false;
    loadingFinishedDelay = CONTEXT_LOADED_START_TUTORIAL_FRAME_DELAY;
}

void TutorialServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    SetIsLoading(true);
    const auto record = NewSave<TutorialAppSave>();
    // The record needs the context before it is loaded, as upgrading older data uses it.
    record->SetContext(currentContext);
    saves.push_back(record);
}

void TutorialServiceProvider::SaveLoaded(const TutorialAppSave& record) {
    record.LoadTo(progress);
    SetIsLoading(false);
    SendAnalyticsTutorialSequenceReport();
}

void TutorialServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before the saved tutorials are resumed, and after Clean, the lists are incomplete. Saving
    // them then would overwrite a good record with an empty one.
    if (!isInitialized) return;
    // Works on a copy, so the waiting tutorials are added to the save without piling up in
    // progress. The running tutorial isn't in a queue and is saved through inProgressTutorials.
    TutorialProgress saved = progress;
    for (const auto& [context, queue] : tutorialQueuePerContext) {
        for (const TutorialPtr& tutorial : queue) saved.queuedTutorials.push_back({context, tutorial->Id()});
    }
    const auto record = NewSave<TutorialAppSave>();
    record->AddToSave(saved);
    saves.push_back(record);
}

// The idle list has to be built first, because ResumeTutorials looks tutorials up in it. Returns
// false when a saved sequence no longer exists in its tutorial.
bool TutorialServiceProvider::InitTutorialsAndSequencesFromSave() {
    ListIdleTutorials();
    const bool isWhole = ResumeTutorials();
    isInitialized = true;
    return isWhole;
}

void TutorialServiceProvider::ListIdleTutorials() {
    const bool areSkipped = Application::Current().Get<TutorialOptions>().areSkipped;
    // Who learnt something before there was a lesson about it needn't be shown it either.
    for (const GameEntityPtr& tutorial : allTutorials) {
        if (!progress.IsCompleted(tutorial->ContentId())) continue;
        for (const UniqueId& lesson : LessonsNeedlessAfter(*tutorial)) progress.AddCompleted(lesson);
    }
    idleTutorials.clear();
    for (const GameEntityPtr& tutorial : allTutorials) {
        const UniqueId& id = tutorial->ContentId();
        // The option to skip tutorials leaves out those on demand, which the player can still ask
        // for.
        if (areSkipped && !IsOnDemand(id)) progress.AddCompleted(id);
        if (!progress.IsCompleted(id)) idleTutorials.push_back(tutorial);
    }
    // Idle tutorials aren't completed yet; available ones can also still be triggered by an
    // action. The lists part ways as tutorials are enqueued.
    availableTutorials = idleTutorials;
}

// The first one goes on at the start of the sequence that it had reached; the others start over.
bool TutorialServiceProvider::ResumeTutorials() {
    // A tutorial completed by ForceSaveCurrentTutorial may have been saved while still running.
    // Dropping it here keeps it from starting again.
    std::erase_if(progress.inProgressTutorials,
                  [this](const auto& entry) { return progress.IsCompleted(entry.tutorial); });
    bool hasResumed = false, isWhole = true;
    // Loops over a copy, since SendCompleteTutorial removes entries from the original.
    for (const auto& [id, sequence] : std::vector(progress.inProgressTutorials)) {
        const GameEntityPtr tutorial = FindIdleTutorial(id);
        if (!tutorial) {
            // It stays in the save, since the next tables may have it again.
            DebugTools::LogError("Tutorial \"{0}\" not found. Could not be loaded from save", id);
            continue;
        }
        // Suppose the save holds A at its third sequence and B at its second. A resumes at index
        // 2, and B gets 0 because A has already resumed.
        const int index =
            hasResumed || sequence.IsEmpty()
                ? 0
                : tutorial->Require<TutorialSequenceModule>().FindTutorialSequenceIndex(sequence);
        // Without its sequence there is no place to go on from, so the tutorial is counted as
        // completed instead of being played again.
        if (index < 0) {
            DebugTools::LogError(
                "TutorialSequenceModule \"{0}\" not found. Tutorial could not be loaded from save", sequence);
            SendCompleteTutorial(id);
            isWhole = false;
            continue;
        }
        EnqueueTutorialQueue(tutorial, index);
        hasResumed = true;
    }
    return isWhole;
}

void TutorialServiceProvider::ContextLoadingFinished() {
    isContextLoaded = true;
    // Only once: the notice comes again after each mini-game.
    for (const auto& queued : std::exchange(progress.queuedTutorials, {})) {
        // The saved context isn't used, as EnqueueTutorialQueue works it out anew. A tutorial that
        // ResumeTutorials has queued already keeps its place, because the second request is
        // ignored.
        if (const GameEntityPtr tutorial = FindIdleTutorial(queued.tutorial))
            EnqueueTutorialQueue(tutorial, 0);
        else if (!progress.IsCompleted(queued.tutorial))
            DebugTools::LogError("Error creating tutorial sequenceIndex : {0}", 0);
    }
}

// The running tutorial isn't completed: the save that was taken before brings it back.
void TutorialServiceProvider::Clean() {
    // Brought forward first, so that one path cleans up after both kinds of running tutorial.
    SendBackgroundTutorialToForeground();
    if (currentTutorial) {
        UndoRestrictions(*currentTutorial);
        ReleaseTutorial();
    }
    tutorialQueuePerContext.clear();
    progress.inProgressTutorials.clear();
    canOverrideCeremony = false;
    // From here on actions are ignored and nothing is saved, so the emptied lists can't replace
    // the record.
    isInitialized = false;
}

void TutorialServiceProvider::OnSoftRestart() {
    Clean();
    allTutorials.clear();
    idleTutorials.clear();
    availableTutorials.clear();
    tutorialLayoutLibrary.clear();
    progress = {};
    isCeremonyPlaying = false;
}

// --- queues ---

GameEntityPtr TutorialServiceProvider::FindIdleTutorial(const UniqueId& id) const {
    // Completed tutorials aren't idle, so null means either an unknown id or one that is done.
    const auto found = std::ranges::find_if(idleTutorials, [&](const GameEntityPtr& tutorial) {
        return tutorial->Require<TutorialModule>().HasUniqueId(id);
    });
    return found == idleTutorials.end() ? nullptr : *found;
}

void TutorialServiceProvider::Evaluate(const EvaluationParameters& action) {
    if (!isInitialized) return;
    if (!currentTutorial && !backgroundTutorial) SendAnalyticsTutorialSequenceReport();
    // The exit condition sees the action as it came, before it is offered to tutorials that might
    // start. The context is filled in for the latter alone.
    EvaluateExitCondition(action);
    if (action.TargetContext().IsEmpty())
        TryEnqueueTutorial(EvaluationParameters(action.TargetVerb(), action.TargetGoal(),
                                                action.TargetValue(), currentContext));
    else
        TryEnqueueTutorial(action);
}

void TutorialServiceProvider::TryEnqueueTutorial(const EvaluationParameters& action) {
    // Completing a tutorial or making one needless changes availableTutorials, so the loop needs a
    // copy. The copy also keeps the entities alive while their ids are in use.
    for (const GameEntityPtr& tutorial : std::vector(availableTutorials)) {
        // One that came before may have made it needless.
        if (std::ranges::count(availableTutorials, tutorial) == 0) continue;
        // Checked before the condition is tried, so while a tutorial is in the background the
        // others make no progress towards their start.
        if (backgroundTutorial && LessonsLearntWith(*tutorial).empty()) continue;
        if (!tutorial->Require<TutorialModule>().TrySatisfyCondition(action)) continue;
        const std::vector<UniqueId> learnt = LessonsLearntWith(*tutorial);
        if (learnt.empty())
            EnqueueTutorial(tutorial);
        else
            SendCompleteTutorial(tutorial->ContentId());
        for (const UniqueId& lesson : learnt) MakeNeedless(lesson);
        // An enqueued tutorial can't be triggered again by an action but stays idle, so
        // StartTutorialByUniqueId still finds it.
        std::erase(availableTutorials, tutorial);
    }
}

// One that only makes others needless has nothing to say. It takes effect at once, whatever runs or waits, before those
// lessons come too late.
std::vector<UniqueId> TutorialServiceProvider::LessonsLearntWith(const GameEntity& tutorial) {
    std::vector<UniqueId> lessons = LessonsNeedlessAfter(tutorial);
    const auto& sequences = tutorial.Require<TutorialSequenceModule>();
    std::size_t steps = 0;
    for (const UniqueId& sequence : sequences.GetUniqueIds()) {
        if (const TutorialStepModule* const module = sequences.FindStepModule(sequence))
            steps += module->TutorialSteps().size();
    }
    // A tutorial of 2 steps that name 2 lessons has nothing else to do, and both are returned.
    // With a third step of another kind, 2 differs from 3 and the list is emptied, so it is played
    // as usual.
    if (lessons.size() != steps) lessons.clear();
    return lessons;
}

std::vector<UniqueId> TutorialServiceProvider::LessonsNeedlessAfter(const GameEntity& tutorial) {
    std::vector<UniqueId> lessons;
    const auto& sequences = tutorial.Require<TutorialSequenceModule>();
    for (const UniqueId& sequence : sequences.GetUniqueIds()) {
        const TutorialStepModule* const steps = sequences.FindStepModule(sequence);
        if (!steps) continue;
        for (const auto& [row, exitCondition] : steps->TutorialSteps()) {
            // A step of this type with a target names another tutorial to complete; one without a
            // target adds no lesson. Repeated targets are kept, since LessonsLearntWith compares
            // their count with the number of steps.
            if (row->TutorialStepT().Is(Tags::ForceSaveTutorial) && !row->tutorialStepTarget.empty())
                lessons.emplace_back(row->tutorialStepTarget);
        }
    }
    return lessons;
}

void TutorialServiceProvider::StartTutorialByUniqueId(const UniqueId& id) {
    const GameEntityPtr tutorial = FindIdleTutorial(id);
    if (!tutorial) return;
    // Started by request, whatever its conditions say. New ones also discard any partial progress
    // towards the start.
    tutorial->Require<TutorialModule>().ResetConditionSet();
    EnqueueTutorial(tutorial);
    if (IsOnDemand(id)) progress.playTimeSinceHintTriggered.Start(0);
}

void TutorialServiceProvider::ForceEnqueueTutorial(const GameEntityPtr& tutorial) {
    tutorial->Require<TutorialModule>().ResetConditionSet();
    // CancelOngoingTutorial acts on the current tutorial, so one in the background has to come
    // forward first. Then the queues of all contexts are emptied, which leaves the new tutorial
    // first in line.
    SendBackgroundTutorialToForeground();
    CancelOngoingTutorial();
    tutorialQueuePerContext.clear();
    EnqueueTutorial(tutorial);
}

void TutorialServiceProvider::EnqueueTutorial(const GameEntityPtr& tutorial) {
    const UniqueId& id = tutorial->ContentId();
    auto& inProgress = progress.inProgressTutorials;
    if (!IsOnDemand(id) &&
        std::ranges::find(inProgress, id, &TutorialProgress::InProgress::tutorial) == inProgress.end())
        inProgress.push_back({id, {}});
    EnqueueTutorialQueue(tutorial, 0);
}

void TutorialServiceProvider::EnqueueTutorialQueue(const GameEntityPtr& tutorial, int startingSequenceIndex) {
    UniqueId context = tutorial->Require<TutorialModule>().Context();
    if (context.IsEmpty() || context.Is(Tags::Global)) context = currentContext;
    auto& queue = tutorialQueuePerContext[context];
    const auto isSame = [&](const TutorialPtr& other) {
        return other && other->Id() == tutorial->ContentId();
    };
    // A tutorial is queued once at most. This also covers resumed ones, which are still available
    // and could be triggered by an action while they wait or run.
    if (std::ranges::any_of(queue, isSame) || isSame(currentTutorial) || isSame(backgroundTutorial)) return;
    queue.push_back(std::make_shared<TutorialSequenceQueue>(tutorial, startingSequenceIndex, *this));
}

void TutorialServiceProvider::StartNextTutorial() {
    const auto queue = tutorialQueuePerContext.find(currentContext);
    if (backgroundTutorial || queue == tutorialQueuePerContext.end() || queue->second.empty()) return;
    // Needs to be called without a current tutorial, as this replaces it. The queue is popped
    // before Start, because Start can run through to the end and complete the tutorial.
    currentTutorial = std::move(queue->second.front());
    queue->second.pop_front();
    Communicator().Broadcast(TutorialStarted{});
    // The tutorial display is enabled before the first step runs, since that step may use it at
    // once.
    Communicator().Broadcast(EnableTutorialUX{});
    currentTutorial->Start();
    MarkAsNeedsSaving();
    SendAnalyticsTutorialSequenceReport();
}

// --- ends ---

void TutorialServiceProvider::SendCompleteTutorial(const UniqueId& id) {
    // Done for on-demand tutorials too, before they leave without being marked or announced as
    // completed.
    progress.RemoveInProgress(id);
    if (IsOnDemand(id)) return;
    progress.AddCompleted(id);
    const auto isIt = [&](const GameEntityPtr& tutorial) { return tutorial->ContentId() == id; };
    // The id may belong to the entity that is being removed here, so the caller has to hold that
    // entity until this method returns.
    std::erase_if(idleTutorials, isIt);
    std::erase_if(availableTutorials, isIt);
    MarkAsNeedsSaving();
    // Comes last, once the lists are settled: the service feeds game actions back into Evaluate,
    // so completing one tutorial can trigger another.
    GameActionMessage::Broadcast<Tags::Complete>(Communicator(), {id});
}

void TutorialServiceProvider::StopTutorial() {
    if (currentTutorial) SendCompleteTutorial(currentTutorial->Id());
    ReleaseTutorial();
}

void TutorialServiceProvider::ReleaseTutorial() {
    // StopTutorial is often called from inside the tutorial's own sequence. Keeping the pointer
    // here stops the object from being destroyed while its methods are still running.
    if (currentTutorial) stoppedTutorials.push_back(std::exchange(currentTutorial, nullptr));
    waits.Drop();
    waits.Place().Leave();
    isDequeueStepPending = false;
    // The sequence blocks input between steps, so a tutorial that ends there would otherwise leave
    // the player locked out.
    BlockInput(false);
    SendAnalyticsTutorialSequenceReport();
    Communicator().Broadcast(DisableTutorialUX{});
    Communicator().Send(StopCameraFocus{});
}

// The action that starts it can do so again.
void TutorialServiceProvider::PutBackTutorial() {
    const GameEntityPtr tutorial = currentTutorial->Entity();
    UndoRestrictions(*currentTutorial);
    progress.RemoveInProgress(tutorial->ContentId());
    // The old conditions are still satisfied and would let the next action start the tutorial,
    // whatever it was.
    tutorial->Require<TutorialModule>().ResetConditionSet();
    availableTutorials.push_back(tutorial);
    ReleaseTutorial();
    MarkAsNeedsSaving();
}

void TutorialServiceProvider::CancelOngoingTutorial(const UniqueId& id) {
    // An empty id cancels whatever runs. A given id has to match the current tutorial, so a late
    // request can't cancel its successor.
    if (!id.IsEmpty() && (!currentTutorial || currentTutorial->Id() != id)) return;
    Communicator().Send(CloseTutorialPopupViewRequest{});
    // Has to precede StopTutorial, which lets go of the current tutorial. A cancelled tutorial
    // counts as completed unless it is on demand.
    if (currentTutorial) UndoRestrictions(*currentTutorial);
    StopTutorial();
}

void TutorialServiceProvider::SkipCurrentTutorial() {
    if (!currentTutorial) return;
    if (const TutorialStep* step = currentTutorial->CurrentStep()) {
        const TutorialSequence& sequence = *currentTutorial->CurrentTutorialSequence();
        // Sent before the stop, while the step and the timers can still be read.
        AnalyticsMessage::Send(std::make_shared<AnalyticsTutoStepSkipped>(
            sequence.Id().RawValue(), step->Id().RawValue(), sequence.GetCurrentStepIndex(),
            progress.playTimeSinceLastStep.SecondsElapsed(), progress.playTimeInSequence.SecondsElapsed()));
    }
    progress.playTimeInSequence.Stop();
    UndoRestrictions(*currentTutorial);
    const GameEntityPtr skipped = currentTutorial->Entity();
    StopTutorial();
    // Skipping also skips the steps that would have completed other tutorials, so that is made up
    // for here. The entity was kept for this purpose.
    for (const UniqueId& lesson : LessonsNeedlessAfter(*skipped)) MakeNeedless(lesson);
    Communicator().Broadcast(TutorialSkipped{});
    Communicator().Broadcast(EnableEnterBuildingPlacement{});
}

// What the steps that never ran would have given back to the player.
void TutorialServiceProvider::UndoRestrictions(const TutorialSequenceQueue& tutorial) {
    MessageCommunicator& bus = Communicator();
    const auto& sequences = tutorial.Entity()->Require<TutorialSequenceModule>();
    // Goes through the table rows of the whole tutorial, including steps that have already run, so
    // a restriction may be lifted twice.
    for (const UniqueId& sequence : sequences.GetUniqueIds()) {
        const TutorialStepModule* const steps = sequences.FindStepModule(sequence);
        if (!steps) continue;
        for (const auto& [row, exitCondition] : steps->TutorialSteps()) {
            const auto is = [&](Tag tag) { return row->TutorialStepT().Is(tag); };
            const UniqueId target(row->tutorialStepTarget);
            if (is(Tags::ShowUIComponent)) bus.Broadcast(ShowUIComponent{.uiComponentID = target});
            if (is(Tags::EnableButton)) bus.Broadcast(EnableButton{.uiComponentID = target});
            if (is(Tags::ShowAllDoobers)) bus.Send(ShowAllDoobersDirect{});
            if (is(Tags::EnableBuildingInteractions)) bus.Broadcast(EnableBuildingInteractions{});
            if (is(Tags::DisableMovementRestriction)) bus.Broadcast(DisableBuildingMovementRestriction{});
            if (is(Tags::DisableCeremonyPause)) canOverrideCeremony = false;
        }
    }
    bus.Send(EnableAllInputsMessage{});
}

// Together with what can't be done twice, or with the gift that comes next.
void TutorialServiceProvider::ForceSaveCurrentTutorial() {
    // It goes on running and stays in progress, but a load from this save finds it completed and
    // doesn't resume it.
    progress.AddCompleted(currentTutorial->Id());
    SaveSoon();
}

void TutorialServiceProvider::MakeNeedless(const UniqueId& tutorial) {
    if (!FindIdleTutorial(tutorial)) return;
    // A reference to the member itself, so it must not be used after the tutorial has been brought
    // forward or cancelled below.
    const TutorialPtr& running = currentTutorial ? currentTutorial : backgroundTutorial;
    if (running && running->Id() == tutorial) {
        // With just tidying up left, it may finish by itself; cutting it short would skip those
        // last steps.
        if (running->IsLearnt()) return;
        SendBackgroundTutorialToForeground();
        // Cancelling completes it as well. It can't be waiting in its queue too, so the search
        // below isn't needed.
        return CancelOngoingTutorial();
    }
    // It may wait under another context, so all queues are searched before it is marked as
    // completed.
    for (auto& [context, queue] : tutorialQueuePerContext)
        std::erase_if(queue, [&](const TutorialPtr& waiting) { return waiting->Id() == tutorial; });
    SendCompleteTutorial(tutorial);
}

void TutorialServiceProvider::SendCurrentTutorialToBackground() {
    backgroundTutorial = std::exchange(currentTutorial, nullptr);
    // The player goes on playing meanwhile, so a block left from between two steps has to go. No
    // other tutorial starts until this one comes back or ends.
    BlockInput(false);
}

void TutorialServiceProvider::SendBackgroundTutorialToForeground() {
    if (backgroundTutorial) currentTutorial = std::exchange(backgroundTutorial, nullptr);
}

}  // namespace Velmora
