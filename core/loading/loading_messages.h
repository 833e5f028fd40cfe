#pragma once

#include <string>

#include "core/ids/unique_id.h"
#include "core/loading/loading_task_tracker.h"
#include "core/messaging/message_communicator.h"

namespace Velmora {

// The steps of loading, one notice after the other. Services do their part of a step when its notice comes
// and report how far they are with TaskLoadingMessage.
struct GameLoadingNotice : BroadcastMessage {
    using BaseOnly = GameLoadingNotice;
};
struct GameLoadingEndNotice : GameLoadingNotice {
    using BaseOnly = GameLoadingEndNotice;
};

struct GameLoadingFirstTimeLoadingNotice : GameLoadingNotice {};
struct GameLoadingPrerequisiteNotice : GameLoadingNotice {};
struct GameLoadingGameplayNotice : GameLoadingNotice {};
struct GameLoadingFinalizeNotice : GameLoadingNotice {};
struct GameLoadingFinishedNotice : GameLoadingEndNotice {};  // the game is playable
struct GameLoadingSaveNotice : GameLoadingNotice {};
struct GameLoadingChangeContextNotice : GameLoadingNotice {};
struct GameLoadingReloadAllScenesNotice : GameLoadingNotice {};
struct GameLoadingUnloadVisualCityNotice : GameLoadingNotice {};
struct GameLoadingRestartNotice : GameLoadingNotice {};          // every provider resets itself
struct GameLoadingDestroyServicesNotice : GameLoadingNotice {};  // every service destroys its object
struct GameLoadingLoadMinigameNotice : GameLoadingNotice {};
struct GameLoadingLoadMinigameFinishedNotice : GameLoadingEndNotice {};
struct GameLoadingUnloadMinigameNotice : GameLoadingNotice {};
struct GameLoadingUnloadMinigameFinishedNotice : GameLoadingEndNotice {};
// Nobody sends these three yet.
struct GameLoadingLoadVisualCityNotice : GameLoadingNotice {};
struct GameLoadingLoadVisualCityFinalizeNotice : GameLoadingNotice {};
struct GameLoadingLoadVisualCityFinishedNotice : GameLoadingEndNotice {};

// Requests to the loading process.
struct GameLoadingNeedChangeContext : BroadcastMessage {};
struct GameLoadingNeedRestart : BroadcastMessage {
    bool isNukedRestart = false;
    std::string action;  // who asked
};
struct GameLoadingNeedLoadMinigame : BroadcastMessage {
    UniqueId minigameID;
    float loadingViewRemovalDelay = 0;  // seconds
};
struct GameLoadingNeedUnloadMinigame : BroadcastMessage {
    UniqueId minigameID;
    float loadingViewRemovalDelay = 0;
};
struct GameFullReset : BroadcastMessage {};  // restart from a clean save

// The loading screen.
struct OpenLoadingScreenWindow : BroadcastMessage {
    std::string loadedFrom;
    std::int32_t viewID = 0;  // 0 is the usual one
};
struct PauseLoadingScreenWindow : BroadcastMessage {};

template <class T>
LoadingTaskType LoadingTaskOf() {
    return {&TypeOf<T>(), std::is_base_of_v<GameLoadingNotice, T>, std::is_base_of_v<IGroupLoadingTask, T>};
}

// Says how far a task is. A task below HasLoadedPrerequisite holds the game, so whoever starts one has to
// see it through.
//
//   TaskLoadingMessage::SendStatusUpdate<MyService>(LoadingTrackingStatus::StartedLoading);
struct TaskLoadingMessage : DirectMessage {
    LoadingTaskTracker trackerState{{}, LoadingTrackingStatus::Nothing};

    template <class TMainTask>
    static void SendStatusUpdate(LoadingTrackingStatus status, float stepProgress = 0) {
        Send(LoadingTaskOf<TMainTask>(), {}, status, stepProgress);
    }
    // A part of the task that is reported apart.
    template <class TMainTask, class TSubTask>
    static void SendStatusUpdate(LoadingTrackingStatus status) {
        Send(LoadingTaskOf<TMainTask>(), LoadingTaskOf<TSubTask>(), status, 0);
    }
    template <class TMainTask>
    static void SendStatusUpdate(const Type& subTask, LoadingTrackingStatus status) {
        Send(LoadingTaskOf<TMainTask>(), {&subTask}, status, 0);
    }

private:
    static void Send(LoadingTaskType mainTask, LoadingTaskType subTask, LoadingTrackingStatus status,
                     float stepProgress);
};

}  // namespace Velmora
