#include "engine/scene/component_type.h"
#include "ui/tutorials/element_controls.h"
#include "ui/tutorials/on_demand_tutorials.h"

namespace Velmora {

void RegisterUiTutorialsComponents() {
    RegisterComponents<VisibilityControlComponent, ButtonControlComponent, HighlightHandler,
                       ViewsPreactivator, OnDemandTutorialLauncher>();
}

}  // namespace Velmora
