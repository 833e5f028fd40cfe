/*
 * Makes MaterialGrouper known to the engine as a component.
 */
#include "world/rendering/material_grouper.h"

namespace Velmora {

void RegisterWorldRenderingComponents() {
    RegisterComponents<MaterialGrouper>();
}

}  // namespace Velmora
