/*
 * Joins the tube puzzle to the timed game: BuildLevel fills the puzzle from the level or mixes
 * one, hands it to the tube handler and returns the time allowed.
 */
#include "features/minigames/school/school_game_controller.h"

namespace Velmora {

void SchoolGameController::OnInitialized() {
    tubeHandler->onPuzzleResolved.Add(this, &TimedGameController::Solve);
    // Solving and showing the win are separate, so the last pour can finish on screen first.
    tubeHandler->onLastPourEnded.Add(this, &TimedGameController::ShowWin);
}

double SchoolGameController::BuildLevel() {
    const SchoolLevelData& level = schoolLevelGenerator.Level();
    if (useFakeData)
        waterSortPuzzle.GenerateProceduralLevel(level.totalTubesNumber, numberOfEmptyTubes,
                                                numberOfColorsToUse);
    else
        waterSortPuzzle.GeneratePuzzle(level);
    tubeHandler->MakePuzzle(waterSortPuzzle, *this);
    return level.timer;
}

void SchoolGameController::Describe(Description& game) {
    using Self = SchoolGameController;
    TimedGameController::Describe(game);
    game.Add<&Self::tubeHandler>();
    // Named by hand, as the described name differs from the field's.
    game.Add("useDebugProceduralLevel", &SchoolGameController::useFakeData);
    game.Add<&Self::numberOfEmptyTubes, &Self::numberOfColorsToUse>();
}

}  // namespace Velmora
