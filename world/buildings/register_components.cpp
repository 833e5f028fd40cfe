#include "world/buildings/building_model.h"
#include "world/buildings/building_resource_service_provider.h"
#include "world/buildings/scenery_building.h"

namespace Velmora {

void RegisterWorldBuildingsComponents() {
    RegisterComponents<BuildingModel, BuildingResourceServiceProvider, SceneryBuilding>();
}

}  // namespace Velmora
