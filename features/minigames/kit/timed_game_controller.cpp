/*
 * Runs a timed level as a state machine, in which Enter makes every change of state. Initialize
 * reads the levels and connects the timer and the view; Play picks and builds a level and starts
 * the clock, which BeforeUpdate then advances. A win or a loss stops the clock and raises
 * onGameOver at once, while the ReportResult routine shows the panel and raises the won or lost
 * event later. The handle of that routine is kept in ending, so that a new play, extra time, a
 * forced loss or an exit can cancel a result still on its way.
 */
#include "features/minigames/kit/timed_game_controller.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/text_asset.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/core/minigame_save.h"
#include "features/minigames/kit/minigame_screen.h"

namespace Velmora {

MinigameScreen& TimedGameController::Screen() const {
    return *view;
}

// Leaves the game if there is none.
bool TimedGameController::ReadLevels() {
    if (useFakeData)
        Levels().Initialize(debugData, debugConfig);
    else
        Levels().Initialize(*minigameFacade, fallbackLevels ? fallbackLevels->text : "");
    if (Levels().LevelCount() > 0) return true;
    DebugTools::LogError("The mini-game {0} has no level to play", Name());
    // The state changes before the event, so a listener that calls Play finds the game left and
    // starts nothing.
    Enter(PlayState::Left);
    onGameExited();
    return false;
}

void TimedGameController::Initialize() {
    if (!ReadLevels()) return;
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
    // The view is told on each call, but OnStateChanged runs only on a real change, so a restart
    // while running doesn't trigger it. The hook already sees the new state and gets the old one
    // as its argument.
    view->SetPlayable(IsRunning());
    if (previous != next) OnStateChanged(previous);
}

// --- playing ---

void TimedGameController::Play() {
    if (state == PlayState::Left) return;
    // Without this, the result of the previous play could still be reported during the new one.
    ending.Stop();
    isWinShown = false;
    LevelChooser& levels = Levels();
    // The last level has to be known before GenerateLevel, which takes it into account to avoid a
    // repeat.
    if (remembersLevels) levels.SetLastGeneratedLevel(minigameSave->LastPlayedLevelIndex());
    levels.GenerateLevel();
    minigameSave->SetLastPlayedLevelIndex(levels.GetLastGeneratedLevel());
    DispatchGameStartAnalytics(levels.LevelId());

    view->Restart();
    // BuildLevel needs the level generated above, and its result is the time limit in seconds.
    timer.Reset(BuildLevel());
    ShowTime();
    SetRewardsShown(true);
    PlaySound(REWARD_SCREEN_AUDIO_EVENT);
    minigameFacade->StopSuccessSound();
    StartMusic();
    PlaySound(sounds.start);
    DEV_LOG(this, "Game start!");
    // Running comes last, so that after a finished play the board takes no input until level and
    // clock are ready.
    Enter(PlayState::Running);
}

void TimedGameController::BeforeUpdate() {
    // Cleared before the check of the state, because sounds are also played while the game isn't
    // running, such as those of the help.
    soundsOfFrame.clear();
    if (!IsRunning()) return;
    const double seconds = Application::Current().GetClock().DeltaTime();
    timer.BehaviourUpdate(seconds);
    ShowTime();
    // The timer may have run out during its update and led to Lose, so the state is checked again
    // before the game gets its tick.
    if (IsRunning()) OnTick(seconds);
}

void TimedGameController::ShowTime() {
    // Rounding up turns 4.2 seconds into 5, so that zero appears only when the time is really up.
    const double shown = roundsTimeUp ? std::ceil(timer.TimeLeft()) : timer.TimeLeft();
    view->UpdateTimer(MinigameTimer::Text(shown, *localization), timer.IsImminent());
}

// Showing them again would rebuild the host's display, in the middle of its counting.
void TimedGameController::SetRewardsShown(bool shown) {
    if (std::exchange(areRewardsShown, shown) == shown) return;
    shown ? minigameFacade->ShowRewardsHUD() : HideRewardsHud();
}

void TimedGameController::Pause() {
    if (!IsRunning()) return;
    DEV_LOG(this, "Game pause!");
    // The clock needs no call of its own: BeforeUpdate advances it only while the game is running.
    Enter(PlayState::Paused);
}

void TimedGameController::Resume() {
    if (state != PlayState::Paused) return;
    DEV_LOG(this, "Game resume!");
    Enter(PlayState::Running);
}

void TimedGameController::Help() {
    if (!IsRunning()) return;
    DEV_LOG(this, "Help!");
    Pause();
    minigameSave->SetWasTutorialAlreadyOpened(true);
    view->ShowHelp();
    SetRewardsShown(false);
    PlaySound(sounds.helpOpened);
}

void TimedGameController::CloseHelp() {
    // Only Paused can be closed, so a late click on the help can't bring a finished game back to
    // Running.
    if (state != PlayState::Paused) return;
    view->HidePanels();
    Resume();
    SetRewardsShown(true);
    PlaySound(REWARD_SCREEN_AUDIO_EVENT);
    PlaySound(sounds.helpClosed);
}

// --- results ---

// From here on the host forces no loss.
void TimedGameController::Stop() {
    DEV_LOG(this, "Game stop!");
    timer.Pause();
    onGameOver();
}

// Ends the play as won but reports no result yet. ShowWin must follow once the last move has
// played out, or onGameWon is never raised.
void TimedGameController::Solve() {
    if (!IsRunning()) return;
    DEV_LOG(this, "Puzzle is resolved!");
    Enter(PlayState::Won);
    view->HideButtons();
    Stop();
}

void TimedGameController::Win() {
    if (!IsRunning()) return;
    Solve();
    ShowWin();
}

void TimedGameController::ShowWin() {
    // The flag is set only if the state is Won, so a call that comes before Solve doesn't use it
    // up. A second call after the win does nothing.
    if (state != PlayState::Won || std::exchange(isWinShown, true)) return;
    if (sounds.winStopsMusic) minigameFacade->StopMusic();
    if (sounds.winStopsAmbience) minigameFacade->StopAmbienceSound();
    if (!sounds.won.empty()) minigameFacade->PlaySuccessSound(sounds.won);
    ending = StartRoutine(*this, ReportResult());
}

// Shared by both kinds of loss. It starts no ReportResult: TimerTimeElapsed does that itself, and
// ForceLoss leaves it out.
void TimedGameController::Lose() {
    Enter(PlayState::Lost);
    timer.ForceEnd();
    // BeforeUpdate redraws the clock only while running, so a forced loss needs this to show the
    // ended time.
    ShowTime();
    view->HideButtons();
    PlaySound(sounds.lost);
    Stop();
}

void TimedGameController::TimerTimeElapsed() {
    DEV_LOG(this, "Time elapsed!");
    Lose();
    if (sounds.timeOutStopsMusic) minigameFacade->StopMusic();
    ending = StartRoutine(*this, ReportResult());
}

Routine TimedGameController::ReportResult() {
    // Read before the first wait, so the outcome is fixed for the whole routine. With the default
    // delays the panel comes without a wait and the report 2 seconds after it.
    const bool isWon = state == PlayState::Won;
    if (const double delay = isWon ? winPanelDelay : losePanelDelay; delay > 0) co_await Seconds(delay);
    isWon ? view->GameWon() : view->GameLost();
    co_await Seconds(gameOverDuration);
    view->HidePanels();  // the host's popup takes their place
    if (isWon) {
        onGameWon();
    } else {
        onGameLost();
        PlaySound(sounds.lossReported);
    }
}

// The host has counted the loss already, and tells the player itself.
void TimedGameController::ForceLoss() {
    if (state == PlayState::Waiting || state == PlayState::Left) return;
    DEV_LOG(this, "ForceLoss");
    // Cancels a pending report, so that the host doesn't get a won or lost event on top of the
    // loss it has forced.
    ending.Stop();
    ForgetFirstPlay();
    // The help may be open at this moment, and it hides the rewards.
    SetRewardsShown(true);
    Lose();
    view->GameLost();
    view->HidePanels();
}

// Continues the lost level: BuildLevel isn't called, so the board stays as it was and only the
// clock gets new time.
void TimedGameController::ExtendPlay() {
    if (state != PlayState::Lost) return;
    // If the loss hasn't been reported yet, it must not arrive while the play goes on.
    ending.Stop();
    timer.Reset(Config().extraTimeAmount);
    ShowTime();
    view->ExtendPlay();
    PlaySound(sounds.extended);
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

// Play saves the index as soon as a level starts. This takes it back for a first play that was
// broken off, so the next visit doesn't count that level as played.
void TimedGameController::ForgetFirstPlay() {
    if (repeatsUnfinishedFirstPlay && Levels().IsFirstPlaythrough())
        minigameSave->SetLastPlayedLevelIndex(LevelChooser::NoLevelIndex);
}

void TimedGameController::ChangeToLevel(int index, std::optional<bool> mirrored) {
    // Forced values must be set before Play, which generates the level. Without a value for
    // mirrored, the mirroring isn't forced.
    Levels().SetForcedLevelIndex(index);
    if (mirrored) Levels().SetForcedMirror(*mirrored);
    Play();
}

void TimedGameController::ChangeToNextLevel() {
    Levels().SetForcedLevelToNext();
    Play();
}

void TimedGameController::SetUseFakeData(bool use) {
    useFakeData = use;
    if (ReadLevels()) Play();
}

// --- sounds and texts ---

void TimedGameController::PlaySound(const std::string& soundName) {
    // The insertion comes last, so a name is noted only if it can be played. A second request in
    // the same frame finds it in the set and stays silent.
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

std::string TimedGameController::Text(const std::string& key,
                                      const std::vector<std::string>& formatItems) const {
    return minigameFacade->GetLocalizedText(key, formatItems);
}

void TimedGameController::AfterDestroyed() {
    if (!minigameFacade || !minigameFacade->HasAdapter()) return;
    minigameFacade->StopMusic();
    minigameFacade->StopAmbienceSound();
    minigameFacade->StopSuccessSound();
    StopSound(sounds.intro);
    StopSound(sounds.lost);
}

void MinigameSounds::Describe(Description& sounds) {
    using Self = MinigameSounds;
    sounds.Add<&Self::intro, &Self::start, &Self::music, &Self::ambience, &Self::won, &Self::lost,
               &Self::extended, &Self::lastSeconds, &Self::lossReported, &Self::helpOpened, &Self::helpClosed,
               &Self::exit, &Self::winStopsMusic, &Self::winStopsAmbience, &Self::timeOutStopsMusic>();
}

void TimedGameController::Describe(Description& game) {
    using Self = TimedGameController;
    game.Add<&Self::view, &Self::sounds>();
    // Optional, because ReadLevels can do without this asset.
    game.AddOptional<&Self::fallbackLevels>();
    game.Add<&Self::useFakeData, &Self::debugData, &Self::debugConfig, &Self::winPanelDelay,
             &Self::losePanelDelay, &Self::gameOverDuration, &Self::imminentTimeLoss, &Self::roundsTimeUp,
             &Self::repeatsUnfinishedFirstPlay, &Self::remembersLevels>();
}

}  // namespace Velmora
