#pragma once

#include <deque>
#include <memory>

#include "core/services/service_provider.h"
#include "engine/base/ordered_map.h"
#include "features/tutorials/tutorial_progress.h"
#include "features/tutorials/tutorial_sequence.h"
#include "features/tutorials/tutorial_waits.h"
#include "messages/tutorial_proxy.h"

namespace Velmora {

class IInputBlockerProxy;
class IUxStateProxy;
class TutorialService;

// The application's own. In automatic runs all tutorials that begin by themselves count as completed.
struct TutorialOptions {
    bool areSkipped = false;
};

// The tutorials' engine. A game action that meets a tutorial's entry condition puts it into the queue of its city;
// the head of the open city's queue runs when no other does. The service hands over all messages.
class TutorialServiceProvider : public ProviderFor<TutorialService, TutorialServiceProvider>,
                                public ITutorialProxy {
public:
    static constexpr int CONTEXT_LOADED_START_TUTORIAL_FRAME_DELAY = 5;
    static constexpr float UI_PAUSE_DURATION_BETWEEN_STEPS_EVALUATION = 0.15f;

    using TutorialPtr = std::shared_ptr<TutorialSequenceQueue>;
    using Queues = OrderedMap<UniqueId, std::deque<TutorialPtr>>;

    bool IsTutorialOccurring() const override { return isTutorialOccurring; }
    bool IsTutorialProcessReady() const override { return isTutorialProcessReady; }
    const TutorialPtr& CurrentTutorial() const { return currentTutorial; }
    const TutorialPtr& BackgroundTutorial() const { return backgroundTutorial; }
    const Queues& TutorialQueuePerContext() const { return tutorialQueuePerContext; }
    const std::vector<GameEntityPtr>& AllTutorials() const { return allTutorials; }
    const TutorialProgress& Progress() const { return progress; }

    // --- loading ---
    void SetCommunicator(MessageCommunicator& value) { communicator = &value; }
    void SetUxStateProxy(Ref<IUxStateProxy> proxy) { uxStateProxy = proxy; }
    void SetInputBlockerProxy(Ref<IInputBlockerProxy> proxy) { inputBlockerProxy = proxy; }
    void SetTutorials(std::vector<GameEntityPtr> tutorials) { allTutorials = std::move(tutorials); }
    void SetTutorialLayouts(std::vector<GameEntityPtr> layouts) {
        tutorialLayoutLibrary = std::move(layouts);
    }
    void ContextLoadingStarted(const UniqueId& context);
    void SaveLoaded(const TutorialAppSave& record);
    // Returns false when the sequence that a tutorial had reached is gone; that tutorial then counts as completed.
    bool InitTutorialsAndSequencesFromSave();
    void ContextLoadingFinished();

    // --- starts and ends ---
    void Evaluate(const EvaluationParameters& action);
    void EvaluateExitCondition(const EvaluationParameters& parameters);
    void StartTutorialByUniqueId(const UniqueId& id);
    void ForceEnqueueTutorial(const GameEntityPtr& tutorial);
    void StopTutorial();
    void CancelOngoingTutorial(const UniqueId& id = {});
    void SkipCurrentTutorial();

    // --- interruptions ---
    bool CanProcessEventQueue() const { return canProcessEventQueue; }
    bool IsAside() const { return currentTutorial && !waits.Place().IsOpen(); }
    void Pause();
    void Resume();
    void HandleCeremonyStarted();
    void HandleCeremonyEnded();
    void SetCeremonyOverride(bool isOn) { canOverrideCeremony = isOn; }

    // --- for sequences and steps ---
    MessageCommunicator& Communicator() const;
    TutorialWaits& Waits() { return waits; }
    const TutorialLayoutInfos* FindLayout(const UniqueId& id) const;
    std::string CurrentUxState() const;
    SceneObject& CameraMarker();
    void BlockInput(bool blocks);
    bool IsBlockingInput() const { return isBlockingInput; }
    void DequeueNextTutorialStep();
    void AwaitExitCondition();
    void ReceiveTutorialStepResponse(const ResponseMessage& response);
    void SendCurrentTutorialToBackground();
    void SendBackgroundTutorialToForeground();
    void ForceSaveCurrentTutorial();
    void MakeNeedless(const UniqueId& tutorial);  // completes one that still has something to teach
    void OnSequenceStarted(const UniqueId& tutorial, const UniqueId& sequence);
    void OnSequenceFinished(const UniqueId& sequence);
    void OnStepStarted(const TutorialStep& step);
    void OnStepFinished(TutorialStep& step);

    int Priority() const override { return 0; }
    void Clean() override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void OnUpdate() override;

private:
    void OnSoftRestart() override;

    void ListIdleTutorials();
    bool ResumeTutorials();  // false if one had to be dropped
    GameEntityPtr FindIdleTutorial(const UniqueId& id) const;
    void TryEnqueueTutorial(const EvaluationParameters& action);
    static std::vector<UniqueId> LessonsLearntWith(const GameEntity& tutorial);
    static std::vector<UniqueId> LessonsNeedlessAfter(const GameEntity& tutorial);
    void EnqueueTutorial(const GameEntityPtr& tutorial);
    void EnqueueTutorialQueue(const GameEntityPtr& tutorial, int startingSequenceIndex);
    void StartNextTutorial();
    void SendCompleteTutorial(const UniqueId& id);
    void ReleaseTutorial();
    void UndoRestrictions(const TutorialSequenceQueue& tutorial);
    void RequestExitConditionReport();
    bool CanGoOn() const;
    void LetPlayerGo();
    bool HasMissedScreen() const;
    void GiveWay();
    void PutBackTutorial();
    void ShowTutorialInterface(bool isShown);
    void SendAnalyticsTutorialSequenceReport();

    Ref<MessageCommunicator> communicator;
    Ref<IUxStateProxy> uxStateProxy;
    Ref<IInputBlockerProxy> inputBlockerProxy;
    Ref<SceneObject> cameraMarker;

    std::vector<GameEntityPtr> allTutorials;
    std::vector<GameEntityPtr> idleTutorials;  // not completed
    std::vector<GameEntityPtr>
        availableTutorials;  // of those, the ones whose entry condition hasn't been met
    std::vector<GameEntityPtr> tutorialLayoutLibrary;
    TutorialProgress progress;
    UniqueId currentContext;
    Queues tutorialQueuePerContext;
    TutorialPtr currentTutorial, backgroundTutorial;
    // Their steps may still be on the stack, so they are freed in the next update.
    std::vector<TutorialPtr> stoppedTutorials;
    TutorialWaits waits;

    double secondsMissed = 0;
    int loadingFinishedDelay = CONTEXT_LOADED_START_TUTORIAL_FRAME_DELAY;
    bool isInitialized = false;
    bool isContextLoaded = false;
    bool canProcessEventQueue = true;
    bool isCeremonyPlaying = false;
    bool canOverrideCeremony = false;
    bool isDequeueStepPending = false;
    bool isBlockingInput = false;
    bool hasLetPlayerGo = false;
    bool isTutorialOccurring = false;
    bool isTutorialProcessReady = false;
};

}  // namespace Velmora
