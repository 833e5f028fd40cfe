// How the running tutorial moves from step to step, and what holds it up.
#include <ranges>

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "engine/scene/world.h"
#include "features/tutorials/tutorial_events.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "messages/analytics.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/tutorial_control.h"
#include "simulation/conditions/evaluation_report_aggregator.h"
#include "ui/blocking/input_blocker.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// The screens that only the player opens, and the steps that wait for them.
constexpr std::pair<Tag, ViewId> ScreensOfPlayer[] = {
    {Tags::WaitForGameStoreViewReady, View::GameStoreCardShopView},
    {Tags::WaitForGameStoreViewReady, View::GameStoreEndlessShopView},
    {Tags::WaitForGameStoreViewReady, View::GameStoreOffersView},
    {Tags::WaitForGachaRewardSummary, View::GameStoreGetItemsCeremonyView},
    {Tags::WaitAuctionHouseInitialize, View::AuctionHouseView}};

// Nothing for a step that waits for none of them.
std::optional<bool> IsAwaitedScreenOpen(const TutorialStep& step) {
    auto awaited =
        ScreensOfPlayer | std::views::filter([&](const auto& screen) { return step.Id().Is(screen.first); });
    if (awaited.empty()) return std::nullopt;
    return std::ranges::any_of(
        awaited, [](const auto& screen) { return ViewManager::Instance().IsViewAdded(screen.second); });
}

}  // namespace

void TutorialServiceProvider::OnUpdate() {
    stoppedTutorials.clear();
    isTutorialOccurring = isTutorialProcessReady = false;
    if (!isContextLoaded) return;
    if (loadingFinishedDelay > 0) {
        --loadingFinishedDelay;
        return;
    }
    isTutorialOccurring = currentTutorial != nullptr;
    GiveWay();
    if (!currentTutorial) StartNextTutorial();
    if (!canProcessEventQueue) return;
    LetPlayerGo();
    if (isDequeueStepPending && CanGoOn()) DequeueNextTutorialStep();
    // Whoever shares the blocker lifts this block with its own, as the flight over the city does after each start.
    if (isBlockingInput && waits.IsDelayRunning()) BlockInput(true);
    // A lesson that was skipped on another screen may leave the next one waiting for the HUD.
    if (isBlockingInput && !isCeremonyPlaying && waits.IsViewLeftToPlayer()) BlockInput(false);
    isTutorialProcessReady = !waits.IsDelayRunning();
    const double seconds = Application::Current().GetClock().DeltaTime();
    waits.Update(seconds);
    secondsMissed = HasMissedScreen() ? secondsMissed + seconds : 0;
    if (secondsMissed > 1) PutBackTutorial();
}

void TutorialServiceProvider::DequeueNextTutorialStep() {
    isDequeueStepPending = false;
    // A request that comes late must not cut short a step that is still at work.
    const TutorialStep* const step = currentTutorial ? currentTutorial->CurrentStep() : nullptr;
    if (!step || !step->HasEnded()) return;

    if (!CanGoOn()) {
        isDequeueStepPending = true;
        BlockInput(false);
    } else {
        ScheduleUiInputPause::Schedule(UI_PAUSE_DURATION_BETWEEN_STEPS_EVALUATION);
        currentTutorial->CurrentTutorialSequence()->DequeueNextTutorialStep();
    }
    SendAnalyticsTutorialSequenceReport();
}

// A lesson of the shop or the auction house may have had to wait until the player had left. It would block the touches that
// lead there.
bool TutorialServiceProvider::HasMissedScreen() const {
    const TutorialStep* const step = currentTutorial ? currentTutorial->CurrentStep() : nullptr;
    return step && !step->HasEnded() && !isCeremonyPlaying && IsAwaitedScreenOpen(*step) == false;
}

// A hint about the city may wait for long. Who leaves it for the shop is shown that first, and finds the hint again later:
// its sequence begins anew, as after a restart.
void TutorialServiceProvider::GiveWay() {
    const auto isScreenOpen = [](const TutorialPtr& lesson) {
        const TutorialStep* const first = lesson->FirstStep();
        return first ? IsAwaitedScreenOpen(*first) : std::nullopt;
    };
    if (!IsAside() || !currentTutorial->CurrentStep() || isCeremonyPlaying || currentTutorial->IsLearnt() ||
        isScreenOpen(currentTutorial).has_value())
        return;
    auto& queue = tutorialQueuePerContext[currentContext];
    const auto found =
        std::ranges::find_if(queue, [&](const TutorialPtr& lesson) { return isScreenOpen(lesson) == true; });
    if (found == queue.end()) return;
    const TutorialPtr next = *found;
    queue.erase(found);
    // What coming back would end, or what can be done only once, isn't asked for again.
    const auto comingBack = GameActionMessage::Create<Tags::Open>({UniqueId::Create<Tags::BottomHud>()});
    const bool isOver = progress.IsCompleted(currentTutorial->Id()) ||
                        currentTutorial->CurrentStep()->Evaluate(comingBack->GetEvaluationParameters());
    if (!isOver) {
        const GameEntityPtr& hint = currentTutorial->Entity();
        const int sequence = hint->Require<TutorialSequenceModule>().FindTutorialSequenceIndex(
            currentTutorial->CurrentTutorialSequence()->Id());
        queue.push_front(std::make_shared<TutorialSequenceQueue>(hint, sequence, *this));
    }
    queue.push_front(next);
    UndoRestrictions(*currentTutorial);
    isOver ? StopTutorial() : ReleaseTutorial();
}

// What only tidies up needs no screen.
bool TutorialServiceProvider::CanGoOn() const {
    if (!canProcessEventQueue || (isCeremonyPlaying && !canOverrideCeremony)) return false;
    return !IsAside() || currentTutorial->IsAtLastWords();
}

// A lesson that allows only one thing to be touched holds nobody on a screen where that thing isn't.
void TutorialServiceProvider::LetPlayerGo() {
    const auto isHolding = [] {
        const auto blocker = Application::Current().GetWorld().FindFirst<InputBlocker>();
        return blocker && (blocker->GetScreenBlocker().StateValue() & InputBlocker::Internal);
    };
    const bool letsGo = IsAside() && isHolding();
    if (isCeremonyPlaying || std::exchange(hasLetPlayerGo, letsGo) == letsGo) return;
    if (letsGo)
        Communicator().Send(HideInputBlockerMessage{});
    else
        Communicator().Send(ShowInputBlockerMessage{});
}

void TutorialServiceProvider::EvaluateExitCondition(const EvaluationParameters& parameters) {
    const TutorialPtr& tutorial = currentTutorial ? currentTutorial : backgroundTutorial;
    if (!tutorial || isCeremonyPlaying || !canProcessEventQueue) return;
    if (TutorialSequence* const sequence = tutorial->CurrentTutorialSequence())
        sequence->Evaluate(parameters);
}

void TutorialServiceProvider::AwaitExitCondition() {
    BlockInput(false);
    RequestExitConditionReport();
}

// A lot is bought only once. If that was before a restart or during a ceremony, no action will tell of it.
void TutorialServiceProvider::RequestExitConditionReport() {
    const TutorialPtr& tutorial = currentTutorial ? currentTutorial : backgroundTutorial;
    const TutorialStep* const step = tutorial ? tutorial->CurrentStep() : nullptr;
    if (!step || !step->ExitCondition()) return;
    EvaluationReportAggregator reports(ReportFor::Lessons);
    reports.CheckAutocompleteConditions(*step->ExitCondition());
    reports.SendCachedReports();
}

void TutorialServiceProvider::ReceiveTutorialStepResponse(const ResponseMessage& response) {
    if (TutorialStep* const step = currentTutorial ? currentTutorial->CurrentStep() : nullptr)
        step->OnReceiveResponse(response);
}

// The blocker's switch is shared with the ceremonies, so only a block of our own is lifted.
void TutorialServiceProvider::BlockInput(bool blocks) {
    const bool wasBlocking = std::exchange(isBlockingInput, blocks);
    if (!inputBlockerProxy) return;
    if (blocks)
        inputBlockerProxy->Block();
    else if (wasBlocking)
        inputBlockerProxy->Unblock();
}

// --- hooks of the sequences ---

void TutorialServiceProvider::OnSequenceStarted(const UniqueId& tutorial, const UniqueId& sequence) {
    waits.Place().Leave();
    if (!IsOnDemand(sequence)) progress.currentTutorialSequence = sequence;
    for (TutorialProgress::InProgress& entry : progress.inProgressTutorials) {
        if (entry.tutorial == tutorial) entry.sequence = sequence;
    }
    SendAnalyticsTutorialSequenceReport();
    progress.playTimeInSequence.Start(0);
    AnalyticsMessage::Send(std::make_shared<AnalyticsTutoSequenceStarted>(
        sequence.RawValue(), progress.playTimeSinceLastSequence.SecondsElapsed()));
}

void TutorialServiceProvider::OnSequenceFinished(const UniqueId& sequence) {
    if (!IsOnDemand(sequence)) progress.lastTutorialSequenceCompleted = sequence;
    const int seconds = progress.playTimeInSequence.SecondsElapsed();
    progress.playTimeInSequence.Stop();
    progress.playTimeSinceLastSequence.Start(0);
    SendAnalyticsTutorialSequenceReport();
    AnalyticsMessage::Send(std::make_shared<AnalyticstutoSequenceCompleted>(sequence.RawValue(), seconds));
    MarkAsNeedsSaving();
}

void TutorialServiceProvider::OnStepStarted(const TutorialStep& step) {
    progress.currentTutorialStep = step.Id();
}

void TutorialServiceProvider::OnStepFinished(TutorialStep& step) {
    isDequeueStepPending = false;
    waits.Drop();
    step.OnExit();
    if (!step.ExitCondition()) return;
    progress.playTimeSinceLastStep.Start(0);
    MarkAsNeedsSaving();
}

// --- interruptions ---

void TutorialServiceProvider::Pause() {
    canProcessEventQueue = false;
    ShowTutorialInterface(false);
}

void TutorialServiceProvider::Resume() {
    canProcessEventQueue = true;
    if (currentTutorial && currentTutorial->CurrentTutorialSequence())
        currentTutorial->CurrentTutorialSequence()->Start();
    ShowTutorialInterface(!isCeremonyPlaying);
}

void TutorialServiceProvider::HandleCeremonyStarted() {
    isCeremonyPlaying = true;
    ShowTutorialInterface(false);
}

void TutorialServiceProvider::HandleCeremonyEnded() {
    isCeremonyPlaying = false;
    ShowTutorialInterface(canProcessEventQueue);
    RequestExitConditionReport();
}

void TutorialServiceProvider::ShowTutorialInterface(bool isShown) {
    hasLetPlayerGo = false;
    if (isShown) {
        Communicator().Send(ShowInputBlockerMessage{});
        Communicator().Broadcast(ShowTutorialUX{});
    } else {
        Communicator().Send(HideInputBlockerMessage{});
        Communicator().Broadcast(HideTutorialUX{});
    }
}

// --- for the steps ---

MessageCommunicator& TutorialServiceProvider::Communicator() const {
    return communicator ? *communicator : Bus();
}

const TutorialLayoutInfos* TutorialServiceProvider::FindLayout(const UniqueId& id) const {
    const auto found = std::ranges::find(tutorialLayoutLibrary, id, &GameEntity::ContentId);
    if (found == tutorialLayoutLibrary.end()) return nullptr;
    return (*found)->Require<TutorialLayoutModule>().TutorialLayoutInfoData().front().get();
}

std::string TutorialServiceProvider::CurrentUxState() const {
    return uxStateProxy ? uxStateProxy->CurrentUxState() : "";
}

SceneObject& TutorialServiceProvider::CameraMarker() {
    if (!cameraMarker) cameraMarker = &Application::Current().GetWorld().Create("CameraMarker", &Object());
    return *cameraMarker;
}

void TutorialServiceProvider::SendAnalyticsTutorialSequenceReport() {
    AnalyticsTutorialSequenceReport report;
    report.lastTutorialSequenceCompleted = progress.lastTutorialSequenceCompleted.RawValue();
    report.currentTutorialSequence = progress.currentTutorialSequence.RawValue();
    report.currentTutorialStep = progress.currentTutorialStep.RawValue();
    Bus().Send(std::move(report));
}

}  // namespace Velmora
