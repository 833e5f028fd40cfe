#pragma once

#include <map>

#include "core/testing/game_driver.h"
#include "engine/files/temporary_folder.h"

namespace Velmora {

class Game;

struct PlayedGameSetup {
    // More blocks for the tables, written as in content/tables/.
    std::string tables;
    // Changes to the text of the tables: what stands there exactly once, and what takes its place.
    std::vector<std::pair<std::string, std::string>> tableEdits;
    // Files that join or replace those of content/assets/: {"Scenes/AC_Visual.scene.yaml", "objects: []"}.
    std::map<std::string, std::string> assets;
    // Called at each start, before the first scene loads: to set up the device or the backend.
    std::function<void(Application&)> prepare;
    // Otherwise the test watches the loading itself, and may call WaitUntilPlayable.
    bool waitsUntilPlayable = true;
    // Otherwise the film and the flight over the city count as seen, and the game begins at the HUD.
    bool playsIntros = false;
    std::int64_t seed = 1;
    int width = 1280;
    int height = 720;
    bool draws = false;  // needed for screenshots
    // Otherwise all tutorials that begin by themselves count as completed.
    bool playsTutorials = false;
};

// The whole game as a new player gets it, without a window, loaded and playable. A start takes a while, so let one
// test walk through a story. Whatever can't be done throws, which fails the test.
//
//   PlayedGame game;
//   Spy<RentCollected> rents;
//   game.Away(3600);
//   game.Play("- tap: { id: AC_House_s1_Cottage }");
//   game.Restart();
//   EXPECT_EQ(game.Ask(WealthRequest{}).wealth, 120);
class PlayedGame : public GameDriver {
public:
    explicit PlayedGame(PlayedGameSetup setup = {});
    ~PlayedGame();

    // Steps of the robot, as in a NAME.play.yaml.
    void Play(const std::string& script);
    // Lets the game run for so long.
    void Wait(double seconds);
    // The game is paused, the clock jumps, and the game goes on.
    void Away(double seconds);
    // Quits with a last save, and starts again on the same data after so many seconds.
    void Restart(double secondsAway = 0);
    // The same, but the game gets no chance to write anything more.
    void KillAndRestart(double secondsAway = 0);
    void Travel(const std::string& city);
    // Also after a message that makes the game load.
    void WaitUntilPlayable();

    Game& GetGame() { return *game; }
    Application& GetApplication() { return Application::Current(); }
    World& GetWorld() { return GetApplication().GetWorld(); }

private:
    void Begin();

    const PlayedGameSetup setup;
    const TemporaryFolder overlay;
    std::unique_ptr<Game> game;
};

}  // namespace Velmora
