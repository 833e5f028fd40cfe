#pragma once

#include <memory>
#include <optional>

#include "app/options.h"
#include "engine/app/application.h"
#include "engine/files/temporary_folder.h"
#include "engine/robot/robot.h"

namespace Velmora {

// The whole program: puts the engine together, knows all classes that scenes may name, and runs.
class Game {
public:
    explicit Game(const Options& options);
    ~Game();

    // Until the player leaves or the options say so. Answers the program's exit code.
    int Run();

    Application& GetApplication() { return *application; }

private:
    void FindFolders();
    void OpenDisplay();
    void OpenSound();
    void AddContent();
    void LoadFirstScene();
    void StartRobot();
    void RunInWindow();
    void RunHeadless();
    bool IsLastFrame();
    bool IsPlayable();

    const Options options;
    std::optional<TemporaryFolder> passingData;  // of a headless run that names no folder
    std::unique_ptr<Application> application;
    std::unique_ptr<Robot> robot;
    bool hasFailed = false;
};

}  // namespace Velmora
