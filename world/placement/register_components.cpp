/*
 * Registers the four component types of placement in one call; a further one has to join the
 * template list to be registered here.
 */
#include "engine/scene/component_type.h"
#include "world/placement/arrow_gizmo_controller.h"
#include "world/placement/building_drag_camera_margins_handler.h"
#include "world/placement/building_placement_service_provider.h"
#include "world/placement/clear_view.h"

namespace Velmora {

void RegisterWorldPlacementComponents() {
    RegisterComponents<ArrowGizmoController, BuildingDragCameraMarginsHandler,
                       BuildingPlacementServiceProvider, ClearView>();
}

}  // namespace Velmora
