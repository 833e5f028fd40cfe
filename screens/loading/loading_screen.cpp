/*
 * Drives a loading panel from the loader's notices. Each notice sets a target, and the update
 * moves the bar towards it and hides the panel once the load is done, the bar nearly full and the
 * minimum time over.
 */
#include "screens/loading/loading_screen.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void LoadingScreen::Describe(Description& screen) {
    screen.Add("panel", &LoadingScreen::panel);
    screen.Add("bar", &LoadingScreen::bar);
    screen.Add("minimumTime", &LoadingScreen::minimumTime);
}

void LoadingScreen::SetupCommunicatorCallback() {
    // A mini-game may have to wait for another load, whose end hides the screen: so its notices show it
    // again.
    OnAny<OpenLoadingScreenWindow, GameLoadingSaveNotice, GameLoadingNeedLoadMinigame,
          GameLoadingLoadMinigameNotice, GameLoadingNeedUnloadMinigame, GameLoadingUnloadMinigameNotice>(
        [this] { Show(); });
    On<GameLoadingFirstTimeLoadingNotice>([this] { reached = 0.2f; });
    On<GameLoadingPrerequisiteNotice>([this] { reached = 0.4f; });
    On<GameLoadingGameplayNotice>([this] { reached = 0.6f; });
    On<GameLoadingFinalizeNotice>([this] { reached = 0.8f; });
    OnAny<GameLoadingFinishedNotice, GameLoadingLoadMinigameFinishedNotice>([this] { reached = 1; });
}

void LoadingScreen::OnCreated() {
    Show();
}

void LoadingScreen::Show() {
    // The target falls back even if the panel is already showing, so a load that follows at once
    // keeps it open without restarting its time or emptying the bar.
    reached = 0.05f;
    if (IsShown()) return;
    shownFor = 0;
    bar->SetFillAmount(0);
    panel->SetActive(true);
}

void LoadingScreen::OnUpdate() {
    if (!IsShown()) return;
    const double elapsed = Application::Current().GetClock().UnscaledDeltaTime();
    shownFor += elapsed;
    const float way = reached - bar->FillAmount();
    // A frame of 0.05 seconds covers 40 percent of the remaining way. The cap keeps frames longer
    // than 0.125 seconds from overshooting.
    bar->SetFillAmount(bar->FillAmount() + way * std::min(1.0f, static_cast<float>(elapsed) * 8));
    // The bar only approaches its target, hence the margin of 0.02.
    if (reached == 1 && way < 0.02f && shownFor >= minimumTime) panel->SetActive(false);
}

}  // namespace Velmora
