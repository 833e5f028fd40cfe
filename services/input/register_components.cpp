/*
 * Registers the input component types, among them the mouse and touch providers.
 */
#include "engine/scene/component_type.h"
#include "services/input/input_providers.h"

namespace Velmora {

void RegisterServicesInputComponents() {
    RegisterComponents<FloatsOverCity, MouseInputServiceProvider, TouchInputServiceProvider>();
}

}  // namespace Velmora
