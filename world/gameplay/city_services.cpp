/*
 * Calls Instance on both services for its effect alone: from then on they exist.
 */
#include "world/gameplay/city_services.h"

#include "world/gameplay/gameplay_service.h"
#include "world/properties/properties_service.h"

namespace Velmora {

void CityServices::OnCreated() {
    GameplayService::Instance();
    PropertiesService::Instance();
}

}  // namespace Velmora
