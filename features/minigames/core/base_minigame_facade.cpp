/*
 * Links a game's controller with the shared MinigameFacade while the component lives. OnCreated
 * subscribes in both directions: the facade's events drive the controller, and the controller's
 * outcomes go back to the facade. When the facade reports ready, the save is loaded and play
 * starts. OnDestroyed takes the component off the facade's events.
 */
#include "features/minigames/core/base_minigame_facade.h"

#include "core/log/debug_tools.h"
#include "engine/scene/field_kinds.h"
#include "features/minigames/core/local_adapter.h"
#include "features/minigames/core/minigame_facade.h"

namespace Velmora {

void BaseMinigameFacade::OnCreated() {
    MinigameFacade& facade = MinigameFacade::GetInstance();
    if (useLocalAdapter) {
        adapter = MakeLocalAdapter();
        // The facade gets a reference while this component stays the owner, so Terminate has to
        // take it back.
        facade.SetAdapter(*adapter);
    }
    Initialize(facade);
}

void BaseMinigameFacade::OnStart() {
    // Waits for OnStart, by when OnCreated has subscribed the handlers.
    if (adapter) adapter->onMinigameReady();
}

void BaseMinigameFacade::OnDestroyed() {
    Terminate();
}

std::unique_ptr<IMinigameAdapter> BaseMinigameFacade::MakeLocalAdapter() const {
    return std::make_unique<LocalAdapter>();
}

void BaseMinigameFacade::Initialize(MinigameFacade& facade) {
    // Set before the check below, since Terminate does nothing without it and a local adapter may
    // be installed by then.
    minigameFacade = &facade;
    if (!gameController)
        throw ArgumentError("gameController field is null. You should provide a gameController");
    gameController->SetFacade(facade);
    gameController->SetMinigameSave(Save());

    facade.onMinigameReady.Add(this, &BaseMinigameFacade::OnMinigameReady);
    facade.onExtendPlay.Add(this, [this] {
        DEV_LOG(logChannel + " - Extending Play Session");
        gameController->ExtendPlay();
    });
    facade.onPlayAgain.Add(this, [this] {
        DEV_LOG(logChannel + " - Playing Again");
        gameController->Play();
    });
    facade.onForceLose.Add(this, &BaseMinigameFacade::OnForceLose);
    gameController->onGameOver.Add(this, [&facade] { facade.HandleGameOver(); });
    gameController->onGameWon.Add(this, [&facade] { facade.HandleWin(); });
    gameController->onGameLost.Add(this, [&facade] { facade.HandleLoss(); });
    gameController->onGameExited.Add(this, [&facade] { facade.ExitMinigame(); });
}

void BaseMinigameFacade::Terminate() {
    if (!minigameFacade) return;
    MinigameFacade& facade = *minigameFacade;
    // Lambdas can't be looked up by value, so handlers go by the owner given to Add. A facade
    // event that Initialize subscribes to belongs in this list too.
    for (Event<>* event :
         {&facade.onMinigameReady, &facade.onExtendPlay, &facade.onPlayAgain, &facade.onForceLose})
        event->RemoveAll(this);
    // Another adapter may have been set since, and that one must stay.
    if (adapter && facade.Uses(*adapter)) facade.RemoveAdapter();
}

void BaseMinigameFacade::LoadSavedData() {
    // LoadSave takes no argument, so the save has to be named first.
    minigameFacade->SetSave(Save());
    minigameFacade->LoadSave();
}

void BaseMinigameFacade::OnMinigameReady() {
    DEV_LOG(this, "On Minigame Ready!");
    LoadSavedData();
    gameController->SetAudioPlayer(*this);
    gameController->SetLocalization(*this);
    gameController->Initialize();
    gameController->Play();
    // Depends on the save loaded above, so this check can't move ahead of LoadSavedData.
    if (!Save().WasTutorialAlreadyOpened()) gameController->Help();
}

void BaseMinigameFacade::OnForceLose() {
    DEV_LOG(logChannel + " - Forcing a Loss");
    gameController->ForceLoss();
}

void BaseMinigameFacade::PlaySound(const std::string& soundName) {
    minigameFacade->PlaySound(soundName);
}

void BaseMinigameFacade::StopSound(const std::string& soundName) {
    minigameFacade->StopSound(soundName);
}

std::string BaseMinigameFacade::GetLocalizedText(const std::string& key,
                                                 const std::vector<std::string>& formatItems) {
    return minigameFacade->GetLocalizedText(key, formatItems);
}

void BaseMinigameFacade::Describe(Description& facade) {
    using Self = BaseMinigameFacade;
    facade.Add<&Self::gameController, &Self::useLocalAdapter, &Self::logChannel>();
}

}  // namespace Velmora
