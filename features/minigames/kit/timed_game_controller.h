#pragma once

#include <set>

#include "engine/routine/routine.h"
#include "features/minigames/core/level_data_generator.h"
#include "features/minigames/core/minigame_controller.h"
#include "features/minigames/kit/minigame_timer.h"

namespace Velmora {

class MinigameScreen;
struct TextAsset;

enum class PlayState {
    Waiting,  // for the host
    Running,
    Paused,  // the help is open
    Won,
    Lost,
    Left,
};

// The sound events of the flow. An empty one is silent.
struct MinigameSounds {
    std::string intro;  // once a visit
    std::string start;  // with each level
    std::string music, ambience, won, lost;
    std::string extended;  // with extra time
    std::string lastSeconds = "Evt_CP_LastSeconds", lossReported = "Evt_CP_Extratime";
    std::string helpOpened = "Evt_CP_Info", helpClosed = "Evt_CP_Info_Cancel", exit = "Evt_CP_ExitIcon";
    bool winStopsMusic = true, winStopsAmbience = true, timeOutStopsMusic = false;

    static void Describe(Description& sounds);
};

// The flow that all games share: a level against the clock, help, one result for each play, extra time, exit.
// A game derives from it, builds its board in BuildLevel, and calls Win.
class TimedGameController : public MinigameController, public IAudio {
public:
    using IAudio::PlaySound;
    using IAudio::StopSound;

    PlayState State() const { return state; }
    // The only time at which a board takes input.
    bool IsRunning() const { return state == PlayState::Running; }
    MinigameTimer& GetTimer() { return timer; }
    MinigameScreen& Screen() const;
    const MinigameConfig& Config() { return Levels().GetConfig(); }
    virtual LevelChooser& Levels() = 0;

    // The level is solved: the clock stops, and the win panel comes after winPanelDelay. Ignored unless running.
    void Win();
    // The same in two steps, for a game whose last move takes its own time to play out.
    void Solve();
    void ShowWin();
    void Exit();

    // A sound starts at most once in a frame.
    void PlaySound(const std::string& soundName) override;
    void StopSound(const std::string& soundName) override;
    std::string Text(const std::string& key, const std::vector<std::string>& formatItems = {}) const;

    // For developers.
    virtual std::string LevelLabel() { return Levels().LevelLabel(); }
    void ChangeToLevel(int index, std::optional<bool> mirrored = {});
    void ChangeToNextLevel();
    bool HasFakeData() const { return !debugData.empty(); }
    bool UsesFakeData() const { return useFakeData; }
    void SetUseFakeData(bool use);  // starts a new play

    void Initialize() final;
    void Play() final;
    void Stop() final;
    void Pause() final;
    void Resume() final;
    void Help() final;
    void ForceLoss() final;
    void ExtendPlay() final;

    void BeforeUpdate() final;
    void AfterDestroyed() final;
    static void Describe(Description& game);

protected:
    // Clears the board and builds the level that Levels() has just picked. Returns the seconds allowed.
    virtual double BuildLevel() = 0;
    virtual void OnInitialized() {}                     // once, when levels and configuration have been read
    virtual void OnTick(double seconds) {}              // each frame while running
    virtual void OnStateChanged(PlayState previous) {}  // for instance to drop what the finger holds

    bool useFakeData = false;  // debugData and debugConfig in place of the host's

private:
    bool ReadLevels();
    void Enter(PlayState next);
    void Lose();
    void TimerTimeElapsed();
    void CloseHelp();
    void ShowTime();
    void SetRewardsShown(bool shown);
    void StartMusic();
    void ForgetFirstPlay();
    Routine ReportResult();

    Ref<MinigameScreen> view;
    MinigameSounds sounds;
    std::shared_ptr<TextAsset> fallbackLevels;  // for a host that has none
    std::string debugData;                      // written like a file of levels
    MinigameConfig debugConfig{.extraTimeAmount = 30, .pointsPerAction = 10};
    double winPanelDelay = 0, losePanelDelay = 0;
    double gameOverDuration = 2;  // from the panel to the report
    double imminentTimeLoss = MinigameTimer::IMMINENT_TIME_LOSS;
    bool roundsTimeUp = true;
    bool repeatsUnfinishedFirstPlay = false;  // after an exit or a forced loss
    bool remembersLevels = true;  // between visits, for the easiest one first and never one twice in a row

    MinigameTimer timer;
    PlayState state = PlayState::Waiting;
    bool isWinShown = false;
    bool areRewardsShown = false;
    RoutineHandle ending;
    std::set<std::string> soundsOfFrame;
};

}  // namespace Velmora
