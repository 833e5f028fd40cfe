#include "features/minigames/kit/timed_game_controller.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/core/minigame_save.h"
#include "features/minigames/kit/minigame_screen.h"

namespace Velmora {

MinigameScreen& TimedGameController::Screen() const {
    return *view;
}

void TimedGameController::Initialize() {
    Levels().Initialize(*minigameFacade);
    if (Levels().LevelCount() == 0) {
        DebugTools::LogError("The mini-game {0} has no level to play", Name());
        Enter(PlayState::Left);
        return onGameExited();
    }
    timer.imminentTimeLoss = imminentTimeLoss;
    timer.onTimerFinished.Add(this, &TimedGameController::TimerTimeElapsed);
    timer.onImminentTimeLoss.Add(this, [this] {
        PlaySound(sounds.lastSeconds);
        view->PulseTimer();
    });
    view->onHelpClicked.Add(this, &TimedGameController::Help);
    view->onHelpClosed.Add(this, &TimedGameController::CloseHelp);
    view->onExitClicked.Add(this, &TimedGameController::Exit);
    view->Initialize();
    OnInitialized();
    PlaySound(sounds.intro);
}

void TimedGameController::Enter(PlayState next) {
    const PlayState previous = std::exchange(state, next);
    view->SetPlayable(IsRunning());
    if (previous != next) OnStateChanged(previous);
}

// --- playing ---

void TimedGameController::Play() {
    if (state == PlayState::Left) return;
    ending.Stop();
    isWinShown = false;
    LevelChooser& levels = Levels();
    levels.SetLastGeneratedLevel(minigameSave->LastPlayedLevelIndex());
    levels.GenerateLevel();
    minigameSave->SetLastPlayedLevelIndex(levels.GetLastGeneratedLevel());
    DispatchGameStartAnalytics(levels.LevelId());

    view->Restart();
    timer.Reset(BuildLevel());
    ShowTime();
    SetRewardsShown(true);
    PlaySound(REWARD_SCREEN_AUDIO_EVENT);
    minigameFacade->StopSuccessSound();
    StartMusic();
    PlaySound(sounds.start);
    Enter(PlayState::Running);
}

void TimedGameController::BeforeUpdate() {
    soundsOfFrame.clear();
    if (!IsRunning()) return;
    const double seconds = Application::Current().GetClock().DeltaTime();
    timer.BehaviourUpdate(seconds);
    ShowTime();
    if (IsRunning()) OnTick(seconds);
}

void TimedGameController::ShowTime() {
    const double shown = roundsTimeUp ? std::ceil(timer.TimeLeft()) : timer.TimeLeft();
    view->UpdateTimer(MinigameTimer::Text(shown, *localization), timer.IsImminent());
}

// Showing them again would rebuild the host's display, in the middle of its counting.
void TimedGameController::SetRewardsShown(bool shown) {
    if (std::exchange(areRewardsShown, shown) == shown) return;
    shown ? minigameFacade->ShowRewardsHUD() : HideRewardsHud();
}

void TimedGameController::Pause() {
    if (IsRunning()) Enter(PlayState::Paused);
}

void TimedGameController::Resume() {
    if (state == PlayState::Paused) Enter(PlayState::Running);
}

void TimedGameController::Help() {
    if (!IsRunning()) return;
    Pause();
    minigameSave->SetWasTutorialAlreadyOpened(true);
    view->ShowHelp();
    SetRewardsShown(false);
    PlaySound(sounds.helpOpened);
}

void TimedGameController::CloseHelp() {
    if (state != PlayState::Paused) return;
    view->HidePanels();
    Resume();
    SetRewardsShown(true);
    PlaySound(sounds.helpClosed);
}

// --- results ---

// From here on the host forces no loss.
void TimedGameController::Stop() {
    timer.Pause();
    onGameOver();
}

void TimedGameController::Solve() {
    if (!IsRunning()) return;
    Enter(PlayState::Won);
    view->HideButtons();
    Stop();
}

void TimedGameController::Win() {
    if (!IsRunning()) return;
    Solve();
    if (winPanelDelay > 0)
        ending = StartRoutine(*this, ShowWinAfter(winPanelDelay));
    else
        ShowWin();
}

Routine TimedGameController::ShowWinAfter(double seconds) {
    co_await Seconds(seconds);
    ShowWin();
}

void TimedGameController::ShowWin() {
    if (state != PlayState::Won || std::exchange(isWinShown, true)) return;
    view->GameWon();
    StopMusic();
    if (!sounds.won.empty()) minigameFacade->PlaySuccessSound(sounds.won);
    ending = StartRoutine(*this, ReportResult());
}

void TimedGameController::Lose() {
    Enter(PlayState::Lost);
    timer.ForceEnd();
    ShowTime();
    view->GameLost();
    PlaySound(sounds.lost);
    Stop();
}

void TimedGameController::TimerTimeElapsed() {
    Lose();
    ending = StartRoutine(*this, ReportResult());
}

Routine TimedGameController::ReportResult() {
    co_await Seconds(gameOverDuration);
    view->HidePanels();  // the host's popup takes their place
    if (state == PlayState::Won) {
        onGameWon();
    } else {
        onGameLost();
        PlaySound(sounds.lossReported);
    }
}

// The host has counted the loss already, and tells the player itself.
void TimedGameController::ForceLoss() {
    if (state == PlayState::Waiting || state == PlayState::Left) return;
    ending.Stop();
    ForgetFirstPlay();
    SetRewardsShown(true);
    Lose();
    view->HidePanels();
}

void TimedGameController::ExtendPlay() {
    if (state != PlayState::Lost) return;
    ending.Stop();
    timer.Reset(Config().extraTimeAmount);
    ShowTime();
    view->ExtendPlay();
    SetRewardsShown(true);
    PlaySound(REWARD_SCREEN_AUDIO_EVENT);
    StartMusic();
    Enter(PlayState::Running);
}

void TimedGameController::Exit() {
    if (state == PlayState::Left) return;
    ending.Stop();
    ForgetFirstPlay();
    PlaySound(sounds.exit);
    Enter(PlayState::Left);
    Stop();
    onGameExited();
}

void TimedGameController::ForgetFirstPlay() {
    if (repeatsUnfinishedFirstPlay && Levels().IsFirstPlaythrough())
        minigameSave->SetLastPlayedLevelIndex(LevelChooser::NoLevelIndex);
}

void TimedGameController::ChangeToLevel(int index, std::optional<bool> mirrored) {
    Levels().SetForcedLevelIndex(index);
    if (mirrored) Levels().SetForcedMirror(*mirrored);
    Play();
}

void TimedGameController::ChangeToNextLevel() {
    Levels().SetForcedLevelToNext();
    Play();
}

// --- sounds and texts ---

void TimedGameController::PlaySound(const std::string& soundName) {
    if (!soundName.empty() && audioPlayer && soundsOfFrame.insert(soundName).second)
        audioPlayer->PlaySound(soundName);
}

void TimedGameController::StopSound(const std::string& soundName) {
    if (!soundName.empty() && minigameFacade->HasAdapter()) minigameFacade->StopSound(soundName);
}

void TimedGameController::StartMusic() {
    if (!sounds.music.empty()) minigameFacade->PlayMusic(sounds.music);
    if (!sounds.ambience.empty()) minigameFacade->PlayAmbienceSound(sounds.ambience);
}

void TimedGameController::StopMusic() {
    minigameFacade->StopMusic();
    minigameFacade->StopAmbienceSound();
}

std::string TimedGameController::Text(const std::string& key,
                                      const std::vector<std::string>& formatItems) const {
    return minigameFacade->GetLocalizedText(key, formatItems);
}

void TimedGameController::AfterDestroyed() {
    if (!minigameFacade || !minigameFacade->HasAdapter()) return;
    StopMusic();
    minigameFacade->StopSuccessSound();
    StopSound(sounds.intro);
    StopSound(sounds.lost);
}

void MinigameSounds::Describe(Description& sounds) {
    sounds.Add("intro", &MinigameSounds::intro);
    sounds.Add("start", &MinigameSounds::start);
    sounds.Add("music", &MinigameSounds::music);
    sounds.Add("ambience", &MinigameSounds::ambience);
    sounds.Add("won", &MinigameSounds::won);
    sounds.Add("lost", &MinigameSounds::lost);
    sounds.Add("lastSeconds", &MinigameSounds::lastSeconds);
    sounds.Add("lossReported", &MinigameSounds::lossReported);
    sounds.Add("helpOpened", &MinigameSounds::helpOpened);
    sounds.Add("helpClosed", &MinigameSounds::helpClosed);
    sounds.Add("exit", &MinigameSounds::exit);
}

void TimedGameController::Describe(Description& game) {
    game.Add("view", &TimedGameController::view);
    game.Add("sounds", &TimedGameController::sounds);
    game.Add("winPanelDelay", &TimedGameController::winPanelDelay);
    game.Add("gameOverDuration", &TimedGameController::gameOverDuration);
    game.Add("imminentTimeLoss", &TimedGameController::imminentTimeLoss);
    game.Add("roundsTimeUp", &TimedGameController::roundsTimeUp);
    game.Add("repeatsUnfinishedFirstPlay", &TimedGameController::repeatsUnfinishedFirstPlay);
}

}  // namespace Velmora
