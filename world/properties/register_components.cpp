/*
 * Registers the property service providers as component types, both in a single call.
 */
#include "engine/scene/component_type.h"
#include "world/properties/properties_service.h"
#include "world/properties/property_selection_service_provider.h"

namespace Velmora {

void RegisterWorldPropertiesComponents() {
    RegisterComponents<PropertiesServiceProvider, PropertySelectionServiceProvider>();
}

}  // namespace Velmora
