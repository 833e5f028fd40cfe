/*
 * Holds properties by id and works out the owned count and the lowest level afresh on each call,
 * so both follow the cards with no cache to refresh.
 */
#include "simulation/city/simulation_neighbourhood.h"

#include <algorithm>
#include <limits>

#include "simulation/city/simulation_property.h"

namespace Velmora {

void SimulationNeighbourhood::Register(std::shared_ptr<SimulationProperty> property) {
    // A duplicate id throws before the back link is set, and the first property stays.
    if (!properties.try_emplace(property->GetUniqueId(), property).second) {
        throw KeyError("Two properties have the id " + property->GetUniqueId().RawValue());
    }
    property->SetNeighbourhood(this);
}

Ref<SimulationProperty> SimulationNeighbourhood::FindProperty(const UniqueId& id) const {
    const auto found = properties.find(id);
    return found != properties.end() ? found->second.get() : nullptr;
}

int SimulationNeighbourhood::GetNumberOfOwnedProperties() const {
    int owned = 0;
    for (const auto& [id, property] : properties) owned += property->IsPropertyOwned();
    return owned;
}

std::uint32_t SimulationNeighbourhood::GetLowestPropertylevel() const {
    // A property still without its card has level 0, so levels 3, 2 and 0 give 0.
    int lowest = properties.empty() ? 1 : std::numeric_limits<int>::max();
    for (const auto& [id, property] : properties) lowest = std::min(lowest, property->Level());
    return lowest;
}

}  // namespace Velmora
