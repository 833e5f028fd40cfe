#pragma once

#include <atomic>
#include <memory>
#include <optional>

#include "app/headless_clock.h"
#include "app/options.h"
#include "engine/app/application.h"
#include "engine/base/error_watch.h"
#include "engine/files/folder_lock.h"
#include "engine/files/temporary_folder.h"
#include "engine/robot/robot.h"

namespace Velmora {

// The whole program: puts the engine together, knows all classes that scenes may name, and runs.
class Game : public RobotHost {
public:
    explicit Game(const Options& options);
    ~Game() override;

    // Runs and quits. Returns the program's exit code.
    static int Main(const Options& options);
    // Ends the run as closing the window does. A signal handler may call it.
    static void Interrupt() { isInterrupted = true; }

    // Until the player leaves or the options say so. Returns 1 when the run has failed, and logs why.
    int Run();

    // The steps of a run, for those who move the application themselves. None may be called within a frame.
    void LoadFirstScene();
    // Saves once more where saving is allowed, waits for that, and ends the application.
    void Quit();
    // Replaces the application by a new one on the same data, which waits for LoadFirstScene.
    enum class Ending { Quit, Kill };
    void Reopen(Ending ending, double secondsAway = 0);

    bool IsPlayable() const;
    // Why the game won't become playable; empty while it still may.
    std::string LoadingProblem() const;

    // For the robot. Only a headless run can let its clock jump.
    void Step() override;
    bool HasEnded() const override;
    bool WasQuitByRobot() const override { return options.headless && (isClosed || application->HasQuit()); }
    std::string WhyNotPlayable() const override;
    void Restart(bool isKilled, double secondsAway) override;
    std::vector<Ref<SceneObject>> FindById(std::string_view id) const override;

    Application& GetApplication() { return *application; }

private:
    Path ChooseDataFolder();
    void AddRobotSteps();
    void Open(std::unique_ptr<TimeSource> time);
    void ChooseGuidance();
    void BecomeNewcomer();  // who sees the film, the flights and the tutorials, also in an automatic run
    // A component that joins the game from now on, also after a restart.
    template <class T>
    void AddCompanion();
    bool Draws() const;
    void OpenDisplay();
    void OpenSound();
    void AddContent();
    void Kill();
    void Play();
    void SaveFailurePicture();
    void StepInWindow();
    void WatchPace(double frameTime);
    std::string Failure() const;
    int Report(const std::string& failure) const;

    static inline std::atomic<bool> isInterrupted = false;

    const Options options;
    const std::optional<std::int64_t> seed;
    std::optional<ErrorWatch> errors;            // of a run that nobody watches
    std::optional<TemporaryFolder> passingData;  // of a headless run that names no folder
    Path dataFolder;
    std::optional<FolderLock> dataLock;
    std::unique_ptr<Application> application;
    std::optional<HeadlessClock> headlessClock;  // of a headless run that names its folder
    std::unique_ptr<Robot> robot;
    std::string robotFailure;
    std::vector<std::function<void()>> companionMakers;
    double lastFrameTime = 0;
    bool hasFirstSceneFailed = false;
    bool isNewcomer = false;
    bool isClosed = false;  // by the player
};

}  // namespace Velmora
