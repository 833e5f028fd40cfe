#include "engine/scene/component_type.h"
#include "world/scenery/city_scenery.h"
#include "world/scenery/lot_surface.h"

namespace Velmora {

void RegisterWorldSceneryComponents() {
    RegisterComponents<CityScenery, LotSurface>();
}

}  // namespace Velmora
