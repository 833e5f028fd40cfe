/*
 * Raises each building's record for each need to the best amount seen, and reads it back. Note has
 * to run while an amount is there, since an unseen peak leaves no trace.
 */
#include "features/citizens/wishes/served_needs.h"

#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"

namespace Velmora {

void ServedNeeds::Note(const SimulationCity& city) {
    for (const auto& [id, property] : city.Properties()) {
        // Summed over the lot first, since a shop is measured by all its homes: two homes with 2
        // and 3 give it 5.
        OrderedMap<UniqueId, std::uint32_t> used;
        for (const auto& building : property->Buildings()) {
            if (building->BuildingNeedUsage() != NeedUsage::Consume) continue;
            for (const SimulationNeed& need : building->Needs())
                used[need.GetUniqueId()] += need.NeedCurrentValue();
        }
        for (const auto& building : property->Buildings()) {
            const bool isHome = building->BuildingNeedUsage() == NeedUsage::Consume;
            for (const SimulationNeed& need : building->Needs()) {
                std::uint32_t& amount = most[building->GetUniqueId()][need.GetUniqueId()];
                // Records don't fall: after 5, a lot using 3 still counts 5. A shop without homes
                // gets 0.
                amount = std::max(amount, isHome ? need.NeedCurrentValue() : used[need.GetUniqueId()]);
            }
        }
    }
}

// Building or need not noted yet gives 0, without adding an entry.
std::uint32_t ServedNeeds::MostOf(const UniqueId& building, const UniqueId& need) const {
    const auto needs = most.find(building);
    if (needs == most.end()) return 0;
    const auto found = needs->second.find(need);
    return found == needs->second.end() ? 0 : found->second;
}

}  // namespace Velmora
