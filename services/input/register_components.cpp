#include "engine/scene/component_type.h"
#include "services/input/input_providers.h"

namespace Velmora {

void RegisterServicesInputComponents() {
    RegisterComponents<MouseInputServiceProvider, TouchInputServiceProvider>();
}

}  // namespace Velmora
