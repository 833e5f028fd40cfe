/*
 * Runs the electric game on the timed base: BuildLevel makes and shuffles the puzzle, hands it to
 * the board and returns the time limit, and each tick then checks whether it is solved.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/electric/wire_board.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

// Its own type matters, as Name() is taken from the concrete class.
class ElectricMinigameSave : public BasicMinigameSave {};
class ElectricMinigameFacade : public MinigameFacadeFor<ElectricMinigameSave> {};

class ElectricGameController : public TimedGameController {
public:
    LevelDataGenerator<ElectricLevelData>& Levels() override { return levelDataController; }
    const WirePuzzle& Puzzle() const { return puzzle; }
    WireBoard& Board() const { return *grid; }

    static void Describe(Description& game);

private:
    double BuildLevel() override;
    void OnTick(double seconds) override;
    // Any change of state ends a drag in progress.
    void OnStateChanged(PlayState previous) override { grid->CancelDrag(); }

    Ref<WireBoard> grid;

    LevelDataGenerator<ElectricLevelData> levelDataController;
    WirePuzzle puzzle;
};

}  // namespace Velmora
