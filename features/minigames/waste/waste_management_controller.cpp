/*
 * Builds each level by choosing the items, handing them to the board and returning the level's
 * time.
 */
#include "features/minigames/waste/waste_management_controller.h"

#include "engine/maths/random.h"

namespace Velmora {

double WasteManagementController::BuildLevel() {
    const WasteManagementLevelData& level = Levels().Level();
    // The new rules must be in place before InitLevel, which reads their items at once and keeps
    // their address.
    sorting = WasteSorting(ChooseItemsForLevel(level, board->OfferedKinds(), SharedRandom()), SharedRandom());
    board->InitLevel(sorting, *this);
    return level.timer;
}

void WasteManagementController::Describe(Description& game) {
    TimedGameController::Describe(game);
    game.Add<&WasteManagementController::board>();
}

}  // namespace Velmora
