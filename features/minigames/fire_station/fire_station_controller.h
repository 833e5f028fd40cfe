/*
 * Ties a timed game about burning windows to its rules, its levels and its save. The controller
 * owns the rules and a flat list of windows, and both use the same index; the window component
 * knows only how to look in a given state.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/fire_station/fire_cycle.h"
#include "features/minigames/kit/scoreboard.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

class Button;
class Label;

class FireStationMinigameSave : public BasicMinigameSave {
public:
    // Must agree with the step that Upgrade handles, which is the one to 2.
    std::uint32_t FormatVersion() const override { return 2; }

protected:
    void Upgrade(std::uint32_t previousVersion, std::uint32_t nextVersion) override;
};
class FireStationMinigameFacade : public MinigameFacadeFor<FireStationMinigameSave> {};

class FireStationWindow : public Component {
public:
    Ref<Button> button;

    void Show(FireCycle::Window state);
    static void Describe(Description& window);

private:
    Ref<SceneObject> closedWindow, fire, waterSplash;
};

class FireStationController : public TimedGameController {
public:
    LevelDataGenerator<FireStationLevelData>& Levels() override { return levels; }
    // Read-only: the robot and the tests look at the windows here and act through the buttons.
    const FireCycle& Fires() const { return fires; }
    SceneObject& WindowAt(int index) const { return windows.at(index)->Object(); }

    static void Describe(Description& game);

private:
    void OnInitialized() override;
    double BuildLevel() override;
    void OnTick(double seconds) override;
    void OnStateChanged(PlayState previous) override;
    void OnClickFlamingWindow(int index);
    void ShowWindows();

    // In the order of the level data: the building for the first nine states comes first.
    std::vector<Ref<SceneObject>> buildings;
    Ref<Scoreboard> scoreboard;
    Ref<Label> floatingPointsText;  // in the help

    NextLevelOnRepeat<FireStationLevelData> levels;
    FireCycle fires;
    std::vector<Ref<FireStationWindow>> windows;  // building by building
};

}  // namespace Velmora
