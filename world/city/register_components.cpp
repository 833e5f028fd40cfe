/*
 * Registers the city's component types with the engine in a single call, from the loading service
 * down to plots and buildings.
 */
#include "engine/scene/component_type.h"
#include "world/city/game_world_service.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"

namespace Velmora {

void RegisterWorldCityComponents() {
    RegisterComponents<GameWorldService, WorldBuildingInstance, WorldCity, WorldNeighbourhood,
                       WorldProperty>();
}

}  // namespace Velmora
