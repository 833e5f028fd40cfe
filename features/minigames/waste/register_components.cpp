/*
 * Registers the facade, controller and board of the waste game as components.
 */
#include "features/minigames/waste/waste_management_controller.h"

namespace Velmora {

void RegisterFeaturesMinigamesWasteComponents() {
    RegisterComponents<WasteManagementFacade, WasteManagementController, WasteBoard>();
}

}  // namespace Velmora
