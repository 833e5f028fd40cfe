/*
 * Connects three buttons to the shared facade, so that a win, a loss and an exit can each be
 * reported with one click. In the other direction it listens to the facade: readiness brings up
 * the rewards HUD, and the remaining events are merely logged.
 */
#include "features/minigames/example/debug/dummy_minigame.h"

#include "core/log/debug_tools.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "features/minigames/core/minigame_facade.h"

namespace Velmora {

void DummyMinigame::OnCreated() {
    // The handlers keep using this facade after the method returns, so it must outlive the
    // buttons' clicks.
    MinigameFacade& facade = MinigameFacade::GetInstance();
    winButton->clicked.Add(this, [&facade] { facade.HandleWin(); });
    loseButton->clicked.Add(this, [&facade] { facade.HandleLoss(); });
    exitButton->clicked.Add(this, [&facade] { facade.ExitMinigame(); });
    facade.onMinigameReady.Add(this, [&facade] { facade.ShowRewardsHUD(); });
    facade.onPlayAgain.Add(this, [] { DEV_LOG("[Dummy Minigame Test] - Playing Again"); });
    facade.onExtendPlay.Add(this, [] { DEV_LOG("[Dummy Minigame Test] - Extending Play Session"); });
    facade.onForceLose.Add(this, [] { DEV_LOG("[Dummy Minigame Test] - Forcing a Loss"); });
}

void DummyMinigame::Describe(Description& game) {
    using Self = DummyMinigame;
    game.Add<&Self::winButton, &Self::loseButton, &Self::exitButton>();
}

}  // namespace Velmora
