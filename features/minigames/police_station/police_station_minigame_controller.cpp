/*
 * Builds the board of the route game from the level just picked, flipped at random for variety.
 */
#include "features/minigames/police_station/police_station_minigame_controller.h"

#include "core/log/debug_tools.h"
#include "engine/maths/random.h"

namespace Velmora {

double PoliceStationMinigameController::BuildLevel() {
    const PoliceStationLevelData& level = Levels().Level();
    // Developer data is neither mirrored nor turned, so it appears as it was written.
    const bool isMirrored = !useFakeData && Levels().IsMirrored();
    // The draw is 0 or 1, an even chance.
    const bool isUpsideDown = !useFakeData && SharedRandom().Range(0, 2) == 1;
    DEV_LOG(Format("Loading level : {0} {1} {2}", level.levelName, isUpsideDown, isMirrored));
    puzzle = RoutePuzzle(level.Mirrored(isMirrored, isUpsideDown));
    gameGrid->Build(puzzle, *this);
    return level.timer;
}

void PoliceStationMinigameController::Describe(Description& game) {
    TimedGameController::Describe(game);
    game.Add<&PoliceStationMinigameController::gameGrid>();
}

}  // namespace Velmora
