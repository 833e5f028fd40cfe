/*
 * Registers the provider, and teaches the robot's scripts the word "city level", which gives an
 * empty value until a provider exists and has finished loading.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/citylevels/city_level_service.h"

namespace Velmora {

void RegisterFeaturesCitylevelsComponents() {
    RegisterComponents<CityLevelServiceProvider>();
    RobotWords::AddValue("city level", []() -> RobotValue {
        const auto service = CityLevelService::ExistingInstance();
        const auto* city = service ? service->GetFirstValidProvider() : nullptr;
        return city && city->IsInitialized() ? city->Level() : RobotValue();
    });
}

}  // namespace Velmora
