/*
 * Registers the component types of the buildings in a single call; one that is left off the list
 * isn't registered here.
 */
#include "world/buildings/building_model.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/buildings/default_building_visual_asset_data.h"
#include "world/buildings/visual_building_instance.h"

namespace Velmora {

void RegisterWorldBuildingsComponents() {
    RegisterComponents<BuildingModel, BuildingResourceServiceProvider, DefaultBuildingVisualAssetData,
                       VisualBuildingInstance>();
}

}  // namespace Velmora
