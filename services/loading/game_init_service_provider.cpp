/*
 * Boots the game with a state machine that loads two scenes in turn and runs an activator between
 * them. Afterwards the provider counts as ended, which lets the next one take its turn. A reload
 * notice wakes it, and after the teardown the same states load everything again. The loading
 * screen's object stays off from OnCreated until BuildMachine has chosen the language and wired
 * the machine.
 */
#include "services/loading/game_init_service_provider.h"

#include "engine/base/guard.h"
#include "engine/device/outside_services.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/world.h"
#include "services/loading/attribution_settings.h"
#include "services/localization/localization_service.h"

namespace Velmora {

void GameInitServiceProvider::Describe(Description& provider) {
    provider.AddOptional<&GameInitServiceProvider::loadingViewBootstrapper>();
}

void GameInitServiceProvider::OnCreated() {
    Register();
    if (loadingViewBootstrapper) loadingViewBootstrapper->SetActive(false);
    Application::Current().GetWorld().Keep(Object());
}

void GameInitServiceProvider::OnGameLoadingEndNotice() {
    // Each finished loading comes through here, that of a mini-game too; the flag lets the start
    // happen once.
    if (std::exchange(hasAttributionStarted, true)) return;
    AttributionClient::Current().Start(AttributionSettings::CurrentConfig());
}

void GameInitServiceProvider::BuildMachine(LoadingProcessService& service, LoadingStateMachine& machine) {
    MessageCommunicator& communicator = service.Communicator();
    // The loading screen has something to say, too; but the game can do without.
    Guard("choosing the language", LocalizationService::InitLanguage);

    auto& idle = machine.Add<LoadingIdleState>("BootIdle");
    auto& loadServices = machine.Add<LoadingSceneLoaderState>("InitServices");
    auto& activate = machine.Add<LoadingGameInitActivatorState>();
    auto& loadGame = machine.Add<LoadingSceneLoaderState>("InitGame");
    auto& ended = machine.Add<LoadingStatusState>(*this, true);
    idle.On(IsDone).To(loadServices);
    // The activator is looked up when its state begins, so the services scene has to be there
    // first.
    loadServices.On(IsDone).To(activate);
    activate.On(IsDone).To(loadGame);
    loadGame.On(IsDone).To(ended);

    // A restart takes everything down in the reverse order and begins again with the services.
    auto& resumed = machine.Add<LoadingStatusState>(*this, false);
    auto& clear = machine.Add<TaskTrackingClearState>(service);
    auto unloadCity = AddStep<GameLoadingUnloadVisualCityNotice>(machine, communicator, "waitUnloadCity");
    auto restart = AddStep<GameLoadingRestartNotice>(machine, communicator, "Restart");
    auto& unloadGame = machine.Add<LoadingSceneUnloaderState>("InitGame");
    auto& unloadServices = machine.Add<LoadingSceneUnloaderState>("InitServices");
    auto destroy = AddStep<GameLoadingDestroyServicesNotice>(machine, communicator, "DestroyServices", 60);
    // The request gets here although the provider has ended, for Request does not ask whether it
    // is valid. The resumed state then takes back the ended mark, without which OnUpdate would not
    // advance the machine.
    ended.On(IsRequest<GameLoadingReloadAllScenesNotice>).To(resumed);
    resumed.On<AutoTriggerTransition>().To(clear);
    clear.On<AutoTriggerTransition>().To(unloadCity.notice);
    unloadCity.To(restart.notice);
    restart.To(unloadGame);
    unloadGame.On(IsDone).To(unloadServices);
    unloadServices.On(IsDone).To(destroy.notice);
    // Joins the boot path behind its idle state, so a restart comes to rest in ended again.
    destroy.To(loadServices);

    if (loadingViewBootstrapper) loadingViewBootstrapper->SetActive(true);
}

}  // namespace Velmora
