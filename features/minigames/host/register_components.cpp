/*
 * Registers the component types of the mini-game host in one call: its two providers, its two
 * popups and the view that shows rewards.
 */
#include "features/minigames/host/minigame_data_service.h"
#include "features/minigames/host/minigame_popups.h"
#include "features/minigames/host/minigame_reward_hud_view.h"
#include "features/minigames/host/minigame_service.h"

namespace Velmora {

void RegisterFeaturesMinigamesHostComponents() {
    RegisterComponents<MinigameServiceProvider, BackendRemoteMinigameProvider, PlayAgainPopupView,
                       MinigameOutOfTimePopupView, MinigameRewardHudView>();
}

}  // namespace Velmora
