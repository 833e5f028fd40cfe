/*
 * Makes the CityServices component type known to the engine and then calls AddCityRobotWords.
 */
#include "engine/scene/component_type.h"
#include "world/gameplay/city_robot_words.h"
#include "world/gameplay/city_services.h"

namespace Velmora {

void RegisterWorldGameplayComponents() {
    RegisterComponents<CityServices>();
    AddCityRobotWords();
}

}  // namespace Velmora
