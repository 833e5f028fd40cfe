/*
 * Runs loading one provider at a time and queues what is asked for meanwhile. In each update the
 * first valid provider is initialized, fed the lowest task status and watched for a standstill;
 * when none is valid, a full reset or one waiting request is started. Messages fill the task list,
 * the queue and the flags, while the providers advance their machines in their own OnUpdate. A
 * full reset wipes the save and then takes the same queue as any other restart.
 */
#include "services/loading/loading_process_service.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "data/save/save_service.h"
#include "engine/device/device_memory.h"
#include "messages/game_session.h"

namespace Velmora {

// --- provider ---

void LoadingProcessServiceProvider::Init(LoadingProcessService& service) {
    if (std::exchange(isInitialized, true)) return;
    BuildMachine(service, stateMachine);
    stateMachine.SetLogAllStateChange(true);
    stateMachine.Advance();
    stateMachine.Trigger({.doTrigger = true});
}

void LoadingProcessServiceProvider::UpdateProcess(const LoadingTaskList& tasks) {
    stateMachine.Trigger({.trackerStatus = tasks.LowestStatus()});
}

void LoadingProcessServiceProvider::Request(const std::shared_ptr<const Message>& request) {
    // Before Init there is no machine to ask. An ended provider is let through, since a request is
    // what wakes it.
    if (!isInitialized) return;
    stateMachine.Trigger({.request = request});
    stateMachine.Advance();
}

void LoadingProcessServiceProvider::OnUpdate() {
    if (isInitialized && IsValid()) stateMachine.Advance();
}

// --- service ---

namespace {

struct AnalyticsAppRestarted : AnalyticsEvent {
    explicit AnalyticsAppRestarted(std::string action)
        : AnalyticsEvent("appRestarted", {{"action", std::move(action)}}) {}
    bool DispatchImmediately() const override { return true; }
};

}  // namespace

void LoadingProcessService::SetupCommunicatorCallback() {
    On<TaskLoadingMessage>([this](const auto& report) { tasks.AddTrackedTask(report.trackerState); });
    OnAny<GameLoadingNeedChangeContext, GameLoadingNeedLoadMinigame, GameLoadingNeedRestart,
          GameLoadingNeedUnloadMinigame>(&LoadingProcessService::OnRequest);
    // Not queued like the requests above: the game provider's machine sends this and stays in that
    // state without ending, so the queue would not be served.
    On<GameLoadingReloadAllScenesNotice>([this](const auto& notice) {
        for (auto& provider : GetAllProviders()) provider.Request(Keep(notice));
    });
    On(&LoadingProcessService::OnGameFullReset);
    OnAny<GameLoadingFirstTimeLoadingNotice, GameLoadingPrerequisiteNotice, GameLoadingGameplayNotice,
          GameLoadingFinalizeNotice, GameLoadingChangeContextNotice, GameLoadingSaveNotice,
          GameLoadingUnloadVisualCityNotice, GameLoadingLoadMinigameNotice, GameLoadingLoadVisualCityNotice,
          GameLoadingLoadVisualCityFinalizeNotice, GameLoadingUnloadMinigameNotice>(
        [this](const auto& notice) {
            hasFinished = false;
            tasks.BeginNotice({.type = &notice.GetType(), .isNotice = true});
        });
    OnAny<GameLoadingFinishedNotice, GameLoadingLoadMinigameFinishedNotice,
          GameLoadingLoadVisualCityFinishedNotice, GameLoadingUnloadMinigameFinishedNotice>(
        [this](const auto& notice) {
            // IsPlayable still waits for the status to turn idle, which takes an update without a
            // valid provider.
            hasFinished = true;
            tasks.EndNotice({.type = &notice.GetType(), .isNotice = true});
            for (auto& provider : GetAllProviders()) provider.OnGameLoadingEndNotice();
            DeviceMemoryUtils::ReturnFreeMemory();
        });
}

void LoadingProcessService::OnRequest(const BroadcastMessage& request) {
    // Whoever asks during a restart is about to go, and everything will be new anyway.
    if (isRestarting || (isResetting && !request.As<GameLoadingNeedRestart>())) return;
    waitingRequests.push_back(Keep(request));
}

// The reset is just noted here; StartWhatWaits carries it out once no provider is loading and no
// save transaction is open.
void LoadingProcessService::OnGameFullReset(const GameFullReset& reset) {
    fullReset = Keep(reset);
    Broadcast(OpenLoadingScreenWindow{});
}

void LoadingProcessService::OnUpdate() {
    if (LoadingProcessServiceProvider* provider = GetFirstValidProvider()) {
        loadingStatus = LoadingProcessStatus::Loading;
        provider->Init(*this);
        provider->UpdateProcess(tasks);
        WatchProgress(*provider);
    } else {
        loadingStatus = LoadingProcessStatus::Idle;
        StartWhatWaits();
    }
}

void LoadingProcessService::StartWhatWaits() {
    // The last save before loading would hold half of it.
    if (const auto saves = SaveService::ExistingInstance(); saves && saves->HasOpenTransaction()) return;

    if (std::exchange(fullReset, nullptr)) {
        // This just asks for a restart, which a later call takes from the queue in the other
        // branch.
        RestartFromCleanSave();
    } else if (!waitingRequests.empty() && ProviderCount() > 0) {
        // Moved out first, since a restart clears the queue below while the request is still
        // needed. The provider count is checked before, as a request taken with nobody there would
        // be lost.
        const auto request = std::move(waitingRequests.front());
        waitingRequests.pop_front();
        loadingStatus = LoadingProcessStatus::Loading;
        const auto* restart = request->As<GameLoadingNeedRestart>();
        if (restart || request->As<GameLoadingNeedChangeContext>())
            Broadcast(Synchronous(SessionEndsNotice{}));
        if (restart) {
            // From here on OnRequest turns everything away until a new provider registers.
            isRestarting = true;
            isResetting = false;
            waitingRequests.clear();
            AnalyticsMessage::Send(Communicator(), std::make_shared<AnalyticsAppRestarted>(restart->action));
        }
        for (auto& provider : GetAllProviders()) provider.Request(request);
    }
}

void LoadingProcessService::RestartFromCleanSave() {
    // Whatever loaded before the restart would use up the demand, and the old save would come back.
    waitingRequests.clear();
    // Set before the broadcast, so that OnRequest lets this restart in and turns other requests
    // away.
    isResetting = true;
    Send(ForceNukeSave{});
    Broadcast(GameLoadingNeedRestart{.isNukedRestart = true, .action = "ForceNukeSave"});
}

void LoadingProcessService::WatchProgress(const LoadingProcessServiceProvider& provider) {
    // Not real time: loading makes no progress while the game is in the background.
    const double now = Application::Current().GetClock().UnscaledTime();
    const std::pair current(provider.CurrentState(), tasks.Progress());
    // A new state or a new task progress counts as movement; it also empties stuckAt, so that the
    // next standstill is logged anew.
    if (progress != current) {
        progress = current;
        lastProgress = now;
        stuckAt.clear();
    } else if (stuckAt.empty() && now - lastProgress >= patience) {
        // A filled stuckAt marks this standstill as logged. With the last progress at 20 s and a
        // patience of 10, the error comes in the first update from 30 s on and is not repeated.
        stuckAt = WhatHolds(provider);
        DebugTools::LogError("Loading has made no progress for {0} seconds. It waits for {1}", patience,
                             stuckAt);
    }
}

std::string LoadingProcessService::WhatHolds(const LoadingProcessServiceProvider& provider) const {
    std::string names;
    for (const LoadingTaskTracker& task : tasks.Trackers()) {
        if (task.Status() >= LoadingTrackingStatus::HasLoadedPrerequisite) continue;
        if (!names.empty()) names += ", ";
        names += task.ToString();
    }
    // The text is not empty even when no task holds, which WatchProgress relies on to log a
    // standstill once.
    return names.empty() ? "the end of '" + provider.CurrentState()->Name() + "'" : names;
}

}  // namespace Velmora
