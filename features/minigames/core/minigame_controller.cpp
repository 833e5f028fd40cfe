/*
 * Holds the shared steps by which a game reports to its host, and turns the held state of the back
 * key into single presses.
 */
#include "features/minigames/core/minigame_controller.h"

#include "engine/app/application.h"
#include "engine/input/input.h"
#include "features/minigames/core/minigame_facade.h"

namespace Velmora {

void MinigameController::DispatchGameStartAnalytics(int levelIndex) {
    // The id goes first, so the host knows the level when the start is dispatched.
    minigameFacade->SetMinigameLevelId(levelIndex);
    minigameFacade->DispatchGameStartAnalytics();
}

void MinigameController::ShowRewardsHud() {
    minigameFacade->ShowRewardsHUD();
    audioPlayer->PlaySound(REWARD_SCREEN_AUDIO_EVENT);
}

void MinigameController::HideRewardsHud() {
    minigameFacade->HideRewardsHUD();
}

void MinigameView::BeforeUpdate() {
    const bool isHeld = Application::Current().Get<Input>().IsBackHeld();
    // The exchange comes first so that the key's state is recorded even while the button is
    // disabled.
    if (!std::exchange(isBackButtonPressed, isHeld) && isHeld && canUseAndroidBackButton)
        OnAndroidBackButtonPressed();
}

}  // namespace Velmora
