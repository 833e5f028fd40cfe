/*
 * Registers the electric minigame's facade, controller, board and tile as components in a single
 * call.
 */
#include "features/minigames/electric/electric_game_controller.h"
#include "features/minigames/electric/wire_tile.h"

namespace Velmora {

void RegisterFeaturesMinigamesElectricComponents() {
    RegisterComponents<ElectricMinigameFacade, ElectricGameController, WireBoard, WireTile>();
}

}  // namespace Velmora
