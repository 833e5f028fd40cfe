/*
 * Registers the world service and offers a few city figures to the robot by name. AddCityValue
 * wraps a reader, which may be a member function or a free one, and runs it each time the value is
 * asked for.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "simulation/city/simulation_property.h"
#include "simulation/city/simulation_world_service.h"

namespace Velmora {

namespace {

// Of the loaded city, once its figures are right.
template <class Read>
void AddCityValue(std::string name, Read read) {
    RobotWords::AddValue(std::move(name), [read]() -> RobotValue {
        const auto service = SimulationWorldService::ExistingInstance();
        const SimulationCity* city = service ? service->GetFirstValidProvider() : nullptr;
        // Without a service, a city or a started income the value is empty, so a script can tell
        // "not ready" from a real zero.
        return city && city->IsEarning() ? RobotValue(std::invoke(read, *city)) : RobotValue();
    });
}

std::uint64_t RentToCollect(const SimulationCity& city) {
    std::uint64_t sum = 0;
    for (const auto& [id, property] : city.Properties()) sum += property->RentCurrentlyCollectable();
    return sum;
}

}  // namespace

void RegisterSimulationCityComponents() {
    RegisterComponents<SimulationWorldService>();
    AddCityValue("wealth", &SimulationCity::Wealth);
    AddCityValue("rent per hour", &SimulationCity::HourlyCurrencyProduction);
    AddCityValue("population", &SimulationCity::Population);
    AddCityValue("rent to collect", RentToCollect);
}

}  // namespace Velmora
