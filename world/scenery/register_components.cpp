/*
 * Registers the scenery's component types in one call; a new one joins this list.
 */
#include "engine/scene/component_type.h"
#include "world/scenery/citizen.h"
#include "world/scenery/city_scenery.h"
#include "world/scenery/lot_surface.h"

namespace Velmora {

void RegisterWorldSceneryComponents() {
    RegisterComponents<Citizen, CityScenery, LotSurface>();
}

}  // namespace Velmora
