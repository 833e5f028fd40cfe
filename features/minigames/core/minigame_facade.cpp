/*
 * Ties the facade to one adapter at a time, passes on its ready event, and throws when a call
 * needs an adapter and none is set.
 */
#include "features/minigames/core/minigame_facade.h"

#include "engine/app/application.h"

namespace Velmora {

MinigameFacade& MinigameFacade::GetInstance() {
    return Application::Current().Get<MinigameFacade>();
}

void MinigameFacade::SetAdapter(IMinigameAdapter& adapter) {
    // Setting the same adapter again thus leaves one subscription, not two.
    RemoveAdapter();
    minigameAdapter = &adapter;
    adapter.onMinigameReady.Add([this] { onMinigameReady(); });
}

void MinigameFacade::RemoveAdapter() {
    // Clear drops every handler of that event, and the adapter must still be alive here.
    if (minigameAdapter) std::exchange(minigameAdapter, nullptr)->onMinigameReady.Clear();
}

void MinigameFacade::ExtendPlay() {
    Adapter().HandleExtendPlay();
    onExtendPlay();
}

void MinigameFacade::ForceLose() {
    // Throws without an adapter, before any listener hears of the loss.
    HandleLoss();
    onForceLose();
}

IMinigameAdapter& MinigameFacade::Adapter() const {
    if (!minigameAdapter) {
        throw StateError(
            "[MinigameFacade] - No minigame adapter has been injected. Please use SetAdapter to set it.");
    }
    return *minigameAdapter;
}

}  // namespace Velmora
