/*
 * Registers the component types of the visual city in a single call.
 */
#include "world/visual_city/shader_visual_controller.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"
#include "world/visual_city/visual_world_service.h"

namespace Velmora {

void RegisterWorldVisualCityComponents() {
    // VisualCellData is left out because it is abstract; its full and half kinds stand for it.
    RegisterComponents<ShaderVisualController, VisualCity, VisualFullCellData, VisualGrid, VisualHalfCellData,
                       VisualNeighbourhood, VisualProperty, VisualWorldService>();
}

}  // namespace Velmora
