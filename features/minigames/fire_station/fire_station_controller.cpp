/*
 * Joins the fire rules to the scene: windows on screen, taps, sounds and the score. OnInitialized
 * numbers the windows once, and that number is the index into both the scene's windows and those
 * of FireCycle. BuildLevel starts each level; ticks then advance the rules and redraw the windows,
 * while a tap changes only the rules and shows with the next redraw. The save class also carries
 * old values over into its format.
 */
#include "features/minigames/fire_station/fire_station_controller.h"

#include "engine/files/preferences.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"

namespace Velmora {

// Older versions kept both values among the preferences. They stay there: the waterworks used the same keys.
void FireStationMinigameSave::Upgrade(std::uint32_t, std::uint32_t nextVersion) {
    loadedVersion = nextVersion;
    // Only the step to version 2 has values to bring over.
    if (nextVersion != 2) return;
    constexpr std::string_view TutorialKey = "wasTutorialAlreadyOpened";
    const Preferences& preferences = Application::Current().Get<Preferences>();
    if (preferences.Has(KEY_LAST_PLAYED_LEVEL_INDEX))
        SetLastPlayedLevelIndex(preferences.GetInt(KEY_LAST_PLAYED_LEVEL_INDEX));
    // That the key exists is what counts, whatever its value.
    SetWasTutorialAlreadyOpened(preferences.Has(TutorialKey));
}

void FireStationWindow::Show(FireCycle::Window state) {
    using enum FireCycle::Window;
    closedWindow->SetActive(state == Closed);
    // The flames stay visible during the splash and vanish with it.
    fire->SetActive(state == Burning || state == Splashing);
    waterSplash->SetActive(state == Splashing);
}

void FireStationWindow::Describe(Description& window) {
    using Self = FireStationWindow;
    window.Add<&Self::button, &Self::closedWindow, &Self::fire, &Self::waterSplash>();
}

void FireStationController::OnInitialized() {
    for (const Ref<SceneObject>& building : buildings) {
        // Inactive windows are included, since a building may be hidden at this moment and the
        // numbering must still cover it.
        for (const Ref<FireStationWindow>& window :
             building->GetAllBelow<FireStationWindow>(Include::Inactive)) {
            // The index is taken before the window is appended, so it equals the place the window
            // is about to get.
            window->button->clicked.Add(
                this, [this, index = static_cast<int>(windows.size())] { OnClickFlamingWindow(index); });
            windows.push_back(window);
        }
    }
}

double FireStationController::BuildLevel() {
    const FireStationLevelData& level = levels.Level();
    // With 9 states the second building gives 9 < 9 and is hidden; with 18 it gives 9 < 18 and
    // shows.
    for (std::size_t i = 0; i < buildings.size(); ++i)
        buildings[i]->SetActive(i * FireStationLevelData::NUMBER_OF_WINDOWS_PER_BUILDING <
                                level.windowStates.size());
    scoreboard->Init(*this, level.scoreToReach);
    floatingPointsText->SetText(scoreboard->PointsText());
    fires.Start(level);
    ShowWindows();
    return level.timeLimit;
}

void FireStationController::OnTick(double seconds) {
    if (fires.Advance(seconds)) PlaySound("Evt_CP_FIRE_NewFire");
    ShowWindows();
}

void FireStationController::OnStateChanged(PlayState) {
    // Only a win puts out the fires; in other states they stay as they are.
    if (State() != PlayState::Won) return;
    PlaySound("Evt_CP_FIRE_LastFire");
    fires.ExtinguishAll();
    ShowWindows();
}

void FireStationController::OnClickFlamingWindow(int index) {
    // The order matters: while the game is not running, the fire must not be touched at all.
    if (!IsRunning() || !fires.Extinguish(index)) return;
    PlaySound("Evt_CP_FIRE_Splash");
    scoreboard->Score(windows[index]->GetTransform().Position());
}

void FireStationController::ShowWindows() {
    for (std::size_t i = 0; i < fires.Windows().size(); ++i) windows.at(i)->Show(fires.Windows()[i]);
}

void FireStationController::Describe(Description& game) {
    using Self = FireStationController;
    TimedGameController::Describe(game);
    game.Add<&Self::buildings, &Self::scoreboard, &Self::floatingPointsText>();
}

}  // namespace Velmora
