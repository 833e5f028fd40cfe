/*
 * Runs a timed pipe puzzle. BuildLevel takes the chosen level and its mirroring from the
 * generator, notes the mirroring in the save, fills the puzzle, turns some pipes and has the board
 * built; from then on OnTick asks the puzzle whether it is solved. The save's Upgrade brings older
 * progress over from the preferences.
 */
#include "features/minigames/waterworks/waterworks_game_controller.h"

#include "core/util/random_choice.h"
#include "engine/app/application.h"
#include "engine/files/preferences.h"

namespace Velmora {

// Before version 2 the values lay in the device's preferences. They stay there, since the fire station's save
// used the same keys.
void WaterworksMinigameSave::Upgrade(std::uint32_t, std::uint32_t nextVersion) {
    loadedVersion = nextVersion;
    if (nextVersion != 2) return;
    const Preferences& old = Application::Current().Get<Preferences>();
    // Without a stored level index the mirroring isn't read either, so the two are taken over
    // together or not at all.
    if (old.Has(KEY_LAST_PLAYED_LEVEL_INDEX)) {
        SetLastPlayedLevelIndex(old.GetInt(KEY_LAST_PLAYED_LEVEL_INDEX));
        SetFlag(LastPlayedLevelMirrored, old.GetInt("IsLastPlayedLevelMirrored") == 1);
    }
    // The presence of the key counts, not its value: a stored 0 also gives true.
    SetWasTutorialAlreadyOpened(old.Has("wasTutorialAlreadyOpened"));
}

int WaterworksLevelGenerator::ChooseAmong(std::vector<int> candidates) {
    return RandomSelect(candidates);
}

std::string WaterworksLevelGenerator::LevelLabel() const {
    return Format("LEVEL ID: ({0}, {1})", GetLastGeneratedLevel(), IsMirrored() ? "True" : "False");
}

void WaterworksGameController::OnInitialized() {
    GetTimer().onTimerFinished.Add(this, [this] { PlaySound(WaterworksAudioEvents::Evt_CP_WW_TimeUp); });
}

double WaterworksGameController::BuildLevel() {
    const WaterworksLevelData& level = levels.Level();
    minigameSave->SetFlag(WaterworksMinigameSave::LastPlayedLevelMirrored, levels.IsMirrored());
    puzzle = PipePuzzle(level, levels.IsMirrored());
    // The pipes are turned before Build reads the puzzle, so the board starts from the shuffled
    // state and not the solved one.
    puzzle.ShufflePipes(level.numberOfTilesToSpin, SharedRandom());
    return level.timeLimit + gameGrid->Build(puzzle, *this);
}

// A level with nothing to turn is won at once.
void WaterworksGameController::OnTick(double) {
    if (puzzle.TestWinningCondition()) Win();
}

void WaterworksGameController::Describe(Description& game) {
    TimedGameController::Describe(game);
    game.Add<&WaterworksGameController::gameGrid>();
}

}  // namespace Velmora
