/*
 * Declares the controller that ties levels, rules and board together. It owns the sorting and lets
 * others read it, while changes go through the board.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/waste/waste_board.h"

namespace Velmora {

class WasteManagementSave : public BasicMinigameSave {};
class WasteManagementFacade : public MinigameFacadeFor<WasteManagementSave> {};

using WasteManagementLevelGenerator = LevelDataGenerator<WasteManagementLevelData>;

class WasteManagementController : public TimedGameController {
public:
    WasteManagementLevelGenerator& Levels() override { return wasteManagementLevelGenerator; }
    const WasteSorting& Sorting() const { return sorting; }
    WasteBoard& Board() const { return *board; }

    static void Describe(Description& game);

private:
    double BuildLevel() override;

    Ref<WasteBoard> board;

    WasteManagementLevelGenerator wasteManagementLevelGenerator;
    // The board points at this member, so each level assigns new rules to it and the address stays
    // valid.
    WasteSorting sorting;
};

}  // namespace Velmora
