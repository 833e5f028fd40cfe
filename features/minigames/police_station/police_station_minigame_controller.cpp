#include "features/minigames/police_station/police_station_minigame_controller.h"

#include "engine/maths/random.h"

namespace Velmora {

double PoliceStationMinigameController::BuildLevel() {
    const PoliceStationLevelData& level = Levels().Level();
    const bool isUpsideDown = SharedRandom().Range(0, 2) == 1;
    puzzle = RoutePuzzle(level.Mirrored(Levels().IsMirrored(), isUpsideDown));
    gameGrid->Build(puzzle, *this);
    return level.timer;
}

void PoliceStationMinigameController::Describe(Description& game) {
    TimedGameController::Describe(game);
    game.Add("gameGrid", &PoliceStationMinigameController::gameGrid);
}

}  // namespace Velmora
