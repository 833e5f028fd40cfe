/*
 * Holds the work of the loading states and the transition that needs no condition. For scenes and
 * the activator, Begin starts or finds the work and Execute polls it, triggering the way on once
 * it is done.
 */
#include "services/loading/loading_states.h"

#include "core/loading/gameplay_utils.h"
#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "services/loading/loading_process_service.h"

namespace Velmora {

// Fires on every other try; flipping the flag back readies it for the next visit to its state.
void AutoTriggerTransition::TryTriggering(const LoadingProcessTrigger&) {
    if (triggerNextTime) Trigger();
    triggerNextTime = !triggerNextTime;
}

void LoadingSceneLoaderState::Begin() {
    task = Application::Current().Get<Scenes>().LoadOnTop("Scenes/" + scene);
    task.OnCompleted([scene = scene](const SceneTask& done) {
        if (done.HasFailed()) GameplayUtils::SendLoadingFailed(scene);
    });
}

void LoadingSceneLoaderState::Execute() {
    // A failed load triggers nothing, so the machine stays here after the failure was sent.
    if (task.IsDone() && !task.HasFailed()) Trigger({.doTrigger = true});
}

void LoadingSceneUnloaderState::Begin() {
    task = Application::Current().Get<Scenes>().Unload("Scenes/" + scene);
}

void LoadingSceneUnloaderState::Execute() {
    // Unlike loading, this does not ask whether the task failed.
    if (task.IsDone()) Trigger({.doTrigger = true});
}

void LoadingGameInitActivatorState::Begin() {
    activator = Application::Current().GetWorld().FindFirst<GameInitActivator>();
    if (!activator) throw StateError("No GameInitActivator in initServices !");
}

void LoadingGameInitActivatorState::Execute() {
    if (activator) {
        if (activator->ActivationDone()) Trigger({.doTrigger = true});
    } else if (!std::exchange(errorSent, true)) {
        // errorSent keeps this to one report, however often Execute runs.
        DebugTools::LogErrorWithAnalytics(ErrorCode::GameInitActivator, "activator is null");
    }
}

void TaskTrackingClearState::Begin() {
    service.Tasks().ClearTaskTracking();
}

void LoadingStatusState::Execute() {
    provider.SetLoadingHasEnded(shouldEnd);
}

}  // namespace Velmora
