/*
 * Registers HubController, the one component listed here, with the scene engine.
 */
#include "engine/scene/component_type.h"
#include "screens/hub/hub_controller.h"

namespace Velmora {

void RegisterScreensHubComponents() {
    RegisterComponents<HubController>();
}

}  // namespace Velmora
