#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/school/tube_handler.h"

namespace Velmora {

class SchoolMinigameSave : public BasicMinigameSave {};
class SchoolMinigameFacade : public MinigameFacadeFor<SchoolMinigameSave> {};

using SchoolLevelGenerator = LevelDataGenerator<SchoolLevelData>;

class SchoolGameController : public TimedGameController {
public:
    SchoolLevelGenerator& Levels() override { return schoolLevelGenerator; }
    const WaterSortPuzzle& Puzzle() const { return waterSortPuzzle; }
    TubeHandler& Board() const { return *tubeHandler; }

    static void Describe(Description& game);

private:
    void OnInitialized() override;
    double BuildLevel() override;

    Ref<TubeHandler> tubeHandler;
    // With fake data the colours are mixed anew for each play, in as many tubes as the level has.
    int numberOfEmptyTubes = 2, numberOfColorsToUse = 4;

    SchoolLevelGenerator schoolLevelGenerator;
    WaterSortPuzzle waterSortPuzzle;
};

}  // namespace Velmora
