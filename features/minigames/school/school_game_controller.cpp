#include "features/minigames/school/school_game_controller.h"

namespace Velmora {

void SchoolGameController::OnInitialized() {
    tubeHandler->onPuzzleResolved.Add(this, &TimedGameController::Solve);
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
    TimedGameController::Describe(game);
    game.Add("tubeHandler", &SchoolGameController::tubeHandler);
    game.Add("useDebugProceduralLevel", &SchoolGameController::useFakeData);
    game.Add("numberOfEmptyTubes", &SchoolGameController::numberOfEmptyTubes);
    game.Add("numberOfColorsToUse", &SchoolGameController::numberOfColorsToUse);
}

}  // namespace Velmora
