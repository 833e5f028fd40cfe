/*
 * Registers the building selection provider as a component, the only one from here.
 */
#include "engine/scene/component_type.h"
#include "world/selection/building_selection_service_provider.h"

namespace Velmora {

void RegisterWorldSelectionComponents() {
    RegisterComponents<BuildingSelectionServiceProvider>();
}

}  // namespace Velmora
