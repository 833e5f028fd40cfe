/*
 * Wires the machine that loads the game and later serves requests for another context, a mini-game
 * or a restart. The first run goes from clearing through first time, prerequisite, gameplay and
 * finalize to ended, where the provider rests. Each request leaves ended by its own branch, and
 * all but the restart lead back there.
 */
#include "services/loading/game_loading_service_provider.h"

namespace Velmora {

void GameLoadingServiceProvider::BuildMachine(LoadingProcessService& service, LoadingStateMachine& machine) {
    MessageCommunicator& communicator = service.Communicator();
    // Builds the way out of rest: awake takes back the ended mark, clear empties the task list,
    // then first begins. Without awake, OnUpdate would not advance the machine. Each call adds its
    // own pair of states, because the way on from clear differs by request.
    const auto wakeUp = [&](LoadingState& first) -> LoadingState& {
        auto& awake = machine.Add<LoadingStatusState>(*this, false);
        auto& clear = machine.Add<TaskTrackingClearState>(service);
        awake.On<AutoTriggerTransition>().To(clear);
        clear.On<AutoTriggerTransition>().To(first);
        return awake;
    };

    auto& idle = machine.Add<LoadingIdleState>("Idle");
    auto& clear = machine.Add<TaskTrackingClearState>(service);
    auto firstTime = AddStep<GameLoadingFirstTimeLoadingNotice>(machine, communicator, "FirstTime");
    auto prerequisite = AddStep<GameLoadingPrerequisiteNotice>(machine, communicator, "Prerequisite");
    auto gameplay = AddStep<GameLoadingGameplayNotice>(machine, communicator, "Gameplay");
    auto finalize = AddStep<GameLoadingFinalizeNotice>(machine, communicator, "Finalize");
    auto& finished = machine.Add<LoadingNoticeState<GameLoadingFinishedNotice>>(communicator, -1);
    auto& ended = machine.Add<LoadingStatusState>(*this, true);
    idle.On(IsDone).To(clear);
    clear.On<AutoTriggerTransition>().To(firstTime.notice);
    firstTime.To(prerequisite.notice);
    prerequisite.To(gameplay.notice);
    gameplay.To(finalize.notice);
    finalize.To(finished);
    finished.On(IsDone).To(ended);

    auto save = AddStep<GameLoadingSaveNotice>(machine, communicator, "WaitForSaveEnd");
    auto change = AddStep<GameLoadingChangeContextNotice>(machine, communicator, "ChangeContext");
    ended.On(IsRequest<GameLoadingNeedChangeContext>).To(wakeUp(save.notice));
    save.To(change.notice);
    // Joins the first run behind its first-time step, so a change repeats prerequisite, gameplay
    // and finalize but not that one.
    change.To(prerequisite.notice);

    // The boot provider takes over at the notice, so this one gets no further.
    auto lastSave = AddStep<GameLoadingSaveNotice>(machine, communicator, "WaitForSaveEnd");
    auto reload =
        AddStep<GameLoadingReloadAllScenesNotice>(machine, communicator, "EndOfReloadAllScenesNotice");
    ended.On(IsRequest<GameLoadingNeedRestart>).To(wakeUp(lastSave.notice));
    lastSave.To(reload.notice);

    auto load = AddStep<GameLoadingLoadMinigameNotice>(machine, communicator, "LoadMinigame");
    auto& loaded = machine.Add<LoadingNoticeState<GameLoadingLoadMinigameFinishedNotice>>(communicator, 10);
    ended.On(IsRequest<GameLoadingNeedLoadMinigame>).To(wakeUp(load.notice));
    load.To(loaded);
    // Goes straight to ended, past finished, as the service takes the mini-game's own finished
    // notice for an end of loading.
    loaded.On<AutoTriggerTransition>().To(ended);

    auto& unload = machine.Add<LoadingNoticeState<GameLoadingUnloadMinigameNotice>>(communicator, 5);
    auto& unloaded =
        machine.Add<LoadingNoticeState<GameLoadingUnloadMinigameFinishedNotice>>(communicator, 5);
    ended.On(IsRequest<GameLoadingNeedUnloadMinigame>).To(wakeUp(unload));
    unload.On<AutoTriggerTransition>().To(unloaded);
    // The way back from a mini-game does pass through finished, so that state follows the unload's
    // own notice.
    unloaded.On<AutoTriggerTransition>().To(finished);
}

}  // namespace Velmora
