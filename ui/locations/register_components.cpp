/*
 * Makes both location components known to the component system with a single call, to be made at
 * start-up.
 */
#include "engine/scene/component_type.h"
#include "ui/locations/unique_id_location_registry.h"
#include "ui/locations/unique_identification_component.h"

namespace Velmora {

void RegisterUiLocationsComponents() {
    RegisterComponents<UniqueIdLocationRegistry, UniqueIdentificationComponent>();
}

}  // namespace Velmora
