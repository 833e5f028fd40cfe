#include "features/minigames/electric/electric_game_controller.h"

#include "engine/maths/random.h"

namespace Velmora {

double ElectricGameController::BuildLevel() {
    const ElectricLevelData& level = levelDataController.Level();
    puzzle = WirePuzzle(level, levelDataController.IsMirrored());
    puzzle.ShuffleTiles(SharedRandom());
    grid->Build(puzzle, *this);
    return level.timeLimit;
}

// A board that couldn't be scrambled may have no move left to win with.
void ElectricGameController::OnTick(double) {
    if (puzzle.IsSolved()) Win();
}

void ElectricGameController::Describe(Description& game) {
    TimedGameController::Describe(game);
    game.Add<&ElectricGameController::grid>();
}

}  // namespace Velmora
