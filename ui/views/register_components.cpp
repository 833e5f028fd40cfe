/*
 * Makes ViewManagerInitialization known to the engine as a component type.
 */
#include "engine/scene/component_type.h"
#include "ui/views/view_manager_initialization.h"

namespace Velmora {

void RegisterUiViewsComponents() {
    RegisterComponents<ViewManagerInitialization>();
}

}  // namespace Velmora
