/*
 * Joins the shared timed flow to the route game, by supplying its level generator, its puzzle and
 * its board.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/police_station/route_board.h"

namespace Velmora {

class PoliceStationMinigameSave : public BasicMinigameSave {};
class PoliceStationMinigameFacade : public MinigameFacadeFor<PoliceStationMinigameSave> {};

using PoliceStationLevelGenerator = LevelDataGenerator<PoliceStationLevelData>;

class PoliceStationMinigameController : public TimedGameController {
public:
    // The narrower return type lets BuildLevel read the police station's own level data without a
    // cast.
    PoliceStationLevelGenerator& Levels() override { return policeStationLevelGenerator; }
    const RoutePuzzle& Puzzle() const { return puzzle; }
    RouteBoard& Board() const { return *gameGrid; }

    static void Describe(Description& game);

private:
    double BuildLevel() override;
    // Any change of state drops the route being drawn, for instance when the help opens or time
    // runs out mid-drag.
    void OnStateChanged(PlayState previous) override { gameGrid->EndDrag(); }

    Ref<RouteBoard> gameGrid;

    PoliceStationLevelGenerator policeStationLevelGenerator;
    RoutePuzzle puzzle;
};

}  // namespace Velmora
