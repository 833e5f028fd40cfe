#include "screens/loading/loading_screen.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void LoadingScreen::Describe(Description& screen) {
    screen.Add("panel", &LoadingScreen::panel);
    screen.Add("bar", &LoadingScreen::bar);
    screen.Add("minimumTime", &LoadingScreen::minimumTime);
}

template <class TNotice>
void LoadingScreen::ReachAt(float share) {
    On<TNotice>([this, share](const auto&) { reached = share; });
}

template <class... Messages>
void LoadingScreen::ShowAt() {
    (On<Messages>([this](const auto&) { Show(); }), ...);
}

void LoadingScreen::SetupCommunicatorCallback() {
    // A mini-game may have to wait for another load, whose end hides the screen: so its notices show it
    // again.
    ShowAt<OpenLoadingScreenWindow, GameLoadingSaveNotice, GameLoadingNeedLoadMinigame,
           GameLoadingLoadMinigameNotice, GameLoadingNeedUnloadMinigame, GameLoadingUnloadMinigameNotice>();
    ReachAt<GameLoadingFirstTimeLoadingNotice>(0.2f);
    ReachAt<GameLoadingPrerequisiteNotice>(0.4f);
    ReachAt<GameLoadingGameplayNotice>(0.6f);
    ReachAt<GameLoadingFinalizeNotice>(0.8f);
    ReachAt<GameLoadingFinishedNotice>(1);
    ReachAt<GameLoadingLoadMinigameFinishedNotice>(1);
}

void LoadingScreen::OnCreated() {
    CommunicatorBehaviour::OnCreated();
    Show();
}

void LoadingScreen::Show() {
    reached = 0.05f;
    if (IsShown()) return;
    shownFor = 0;
    bar->SetFillAmount(0);
    panel->SetActive(true);
}

void LoadingScreen::OnUpdate() {
    CommunicatorBehaviour::OnUpdate();
    if (!IsShown()) return;
    const double elapsed = Application::Current().GetClock().UnscaledDeltaTime();
    shownFor += elapsed;
    const float way = reached - bar->FillAmount();
    bar->SetFillAmount(bar->FillAmount() + way * std::min(1.0f, static_cast<float>(elapsed) * 8));
    if (reached == 1 && way < 0.02f && shownFor >= minimumTime) panel->SetActive(false);
}

}  // namespace Velmora
