/*
 * Shows the progress of a load and closes the view when it is over. Notices set the bar's target
 * and the completion flag, the update counts the times, and the late update closes once the load
 * is complete and both waits have passed. A load announced while another is running makes the view
 * pass over the earlier one's end. Closing also records the loading time and, after a game start,
 * that the first loading is done.
 */
#include "screens/loading/loading_view.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/loading/loading_messages.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"
#include "engine/files/preferences.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "messages/backend.h"
#include "screens/loading/loading_flavor_text.h"
#include "screens/loading/minigame_result_look.h"
#include "services/analytics/attribution_events.h"
#include "services/profiler/bench_mark.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr const char* FIRST_LOADING_KEY = "FIRST_LOADING_EVER";
constexpr const char* GameStart = Consts::MAP_LOADED_FROM_GAME_START;
constexpr float FadeSeconds = 0.2f;

struct AnalyticsMapLoaded : AnalyticsEvent {
    AnalyticsMapLoaded(float loadingTime, const std::string& loadedFrom)
        : AnalyticsEvent("mapLoaded", {{"loadingTime", loadingTime}, {"loadedFrom", loadedFrom}}) {}
    bool DispatchImmediately() const override { return true; }
};

struct AttributionMapLoaded : IAttributionEvent {
    AttributionMapLoaded() : IAttributionEvent("af_skad_firstmaploaded", {}) {}
};

Clock& GetClock() {
    return Application::Current().GetClock();
}

}  // namespace

void LoadingView::Describe(Description& view) {
    using Self = LoadingView;
    view.Add<&Self::loadingFlavorText, &Self::feedbackLayer, &Self::bar, &Self::appInfos, &Self::useAppInfos,
             &Self::minimumLoadTime, &Self::finishedLoadingHideDelay>();
}

// A missing entry reads as TRUE, so a fresh install counts as first until Finish writes FALSE.
bool LoadingView::IsFirstLoading() {
    return Application::Current().Get<Preferences>().GetText(FIRST_LOADING_KEY, "TRUE") == "TRUE";
}

void LoadingView::SetupCommunicatorCallback() {
    On<GameLoadingFirstTimeLoadingNotice>([this] { progress = 0.2f; });
    On<GameLoadingPrerequisiteNotice>([this] {
        progress = 0.4f;
        // A new load has truly begun, so the next end or take-over belongs to it and must be
        // heeded.
        ignoreNextLoadingFinish = ignoreCutsceneTakeOver = false;
    });
    On<GameLoadingGameplayNotice>([this] { progress = 0.6f; });
    // A mini-game may have had to wait for another load, whose end this view has seen.
    OnAny<GameLoadingLoadMinigameNotice, GameLoadingUnloadMinigameNotice>([this] {
        loadComplete = false;
        progress = 0.6f;
    });
    On<GameLoadingFinalizeNotice>([this] { progress = 0.8f; });
    OnAny<GameLoadingFinishedNotice, GameLoadingLoadMinigameFinishedNotice,
          GameLoadingUnloadMinigameFinishedNotice>(&LoadingView::OnLoadFinished);
    On<OpenLoadingScreenWindow>(&LoadingView::OnNewLoad);
    On<CustceneLoadingTakeOver>(&LoadingView::OnTakeOver);
    // Only the layer is hidden; the view stays open and its timers run on.
    On<PauseLoadingScreenWindow>([this] { feedbackLayer->SetActive(false); });
    On<PlayerLoggedIn>([this](const PlayerLoggedIn& player) {
        if (useAppInfos) appInfos.SetInformation(player);
    });
}

void LoadingView::OnCreated() {
    if (useAppInfos) appInfos.Init();
    startingLoadingTime = GetClock().RealTime();
}

void LoadingView::SetViewData(const std::shared_ptr<LoadingViewData>& data) {
    lastSessionId = data->lastSessionId;
    // A game start is measured as the first or as an ordinary initial loading, and any other
    // session as plain loading. This must be read before Finish clears the first-loading mark.
    const BenchMarkId moment = lastSessionId != GameStart ? BenchMarkId::Loading
                               : IsFirstLoading()         ? BenchMarkId::FirstLoading
                                                          : BenchMarkId::InitialLoading;
    benchMark.Start(std::make_shared<VelmoraBenchMark>(moment));
    const auto resultLook = Object().Get<MinigameResultLook>();
    if (resultLook && data->isMinigameWon) resultLook->Show(*data->isMinigameWon);
    loadingFlavorText->Init(data);
    // Zero or less keeps the delay set in the template.
    if (data->removalDelay > 0) finishedLoadingHideDelay = data->removalDelay;
}

// The end of the present load, whether it has come or is still to come, is not the one to close at.
void LoadingView::OnNewLoad() {
    ignoreNextLoadingFinish = ignoreCutsceneTakeOver = true;
    loadComplete = false;
    // A negative value stops the count in OnUpdate, so the delay begins afresh with the next end.
    elapsedFinishTime = -1;
    progress = 0.05f;
}

void LoadingView::OnLoadFinished() {
    // The exchange passes over one end only. After OnNewLoad the first finish is dropped and the
    // second counts, unless the prerequisite notice has cleared the flag before.
    if (std::exchange(ignoreNextLoadingFinish, false)) return;
    elapsedFinishTime = 0;
    loadComplete = true;
    progress = 1;
}

// Both waits are used up at once. With a minimum and a delay of 1 second, 0.3 seconds of total
// time become 1.3, and a finish time of -1 becomes 1, which the next update carries past the
// delay. The completion flag is untouched, so an unfinished load still keeps the view open.
void LoadingView::OnTakeOver() {
    if (std::exchange(ignoreCutsceneTakeOver, false)) return;
    elapsedTotalTime += minimumLoadTime;
    // Raising -1 to 0 first matters: added to directly, it would swallow a second of the delay.
    elapsedFinishTime = std::max(0.0, elapsedFinishTime) + finishedLoadingHideDelay;
    frameSkipCount = FRAMESKIP_COUNT;
}

void LoadingView::OnUpdate() {
    const double elapsed = GetClock().DeltaTime();
    elapsedTotalTime += elapsed;
    if (elapsedFinishTime >= 0) elapsedFinishTime += elapsed;
    bar->SetFillAmount(
        std::lerp(bar->FillAmount(), progress, std::min(1.0f, static_cast<float>(elapsed) * 8)));
}

void LoadingView::OnLateUpdate() {
    // Two late updates pass before closing is considered, both for a new view and after a
    // take-over.
    if (frameSkipCount > 0) {
        --frameSkipCount;
    } else if (IsOpen() && loadComplete && elapsedTotalTime > minimumLoadTime &&
               elapsedFinishTime > finishedLoadingHideDelay) {
        Finish();
    }
}

void LoadingView::Finish() {
    benchMark.Stop();
    // Written only at the end, so a first start that is broken off still counts as first the next
    // time.
    if (lastSessionId == GameStart && IsFirstLoading())
        Application::Current().Get<Preferences>().SetText(FIRST_LOADING_KEY, "FALSE");
    // Real time is used here, while the waits count the clock's frame times.
    AnalyticsMessage::Send(std::make_shared<AnalyticsMapLoaded>(
        static_cast<float>(GetClock().RealTime() - startingLoadingTime), lastSessionId));
    AttributionMapLoaded();
    Close();
}

void LoadingView::TransitionOut(ViewActionComplete onOutComplete) {
    CanvasGroup& group = Object().GetOrAdd<CanvasGroup>();
    // The fade runs on unscaled time, so it ends even while game time is stopped. Its completion
    // hands control back to whoever asked for the transition.
    GetTweens()
        .To(&group, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 0.0f, FadeSeconds)
        .SetUnscaled()
        .OnComplete(std::move(onOutComplete));
}

void LoadingViewBootstrapper::OnCreated() {
    // This session id makes SetViewData and Finish treat the load as a game start.
    ViewManager::Instance().AddView(
        View::LoadingView, std::make_shared<LoadingViewData>(LoadingViewData{.lastSessionId = GameStart}));
}

}  // namespace Velmora
