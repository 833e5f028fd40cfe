/*
 * Keeps the buildings that provide a need and those that consume it in two lists, with running
 * totals of their maximums. AddBuilding and RemoveBuilding change list and total together, since
 * GetNeedMetRatio reads only the totals. Distribute writes into the needs of the buildings
 * themselves, so its result shows wherever those are read.
 */
#include "simulation/city/simulation_property_need.h"

#include <algorithm>
#include <functional>

#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/needs/production_modules.h"

namespace Velmora {

namespace {

// The rent that depends on a need that is still empty.
float PriorityOf(const SimulationPropertyNeedEntry& residence) {
    const SimulationNeed& need = residence.Need();
    const ResidentialProfitModule* profit = residence.building->ProfitModule();
    if (!profit || need.NeedTotalMaxValue() == 0 || need.NeedCurrentValue() != 0) return 0;
    // Spreads the level 1 minimum evenly: 90 over 3 needs gives 30 each. The list holds at least
    // the need at hand, so the divisor isn't 0.
    const auto rentPerNeed = profit->GetMinProductionForLevel(1) / std::ssize(residence.building->Needs());
    return static_cast<float>(rentPerNeed);
}

}  // namespace

void SimulationPropertyNeed::AddBuilding(const std::shared_ptr<SimulationBuilding>& building,
                                         std::size_t needIndex) {
    SimulationPropertyNeedEntry entry{building, needIndex};
    if (building->BuildingNeedUsage() == NeedUsage::Provide) {
        needProvided += entry.Need().NeedTotalMaxValue();
        businesses.push_back(std::move(entry));
    } else if (building->BuildingNeedUsage() == NeedUsage::Consume) {
        needConsumed += entry.Need().NeedTotalMaxValue();
        entry.priorityValue = PriorityOf(entry);
        // Keeps the list in descending order, with equals in order of arrival: a 20 joining 30,
        // 20, 0 lands just before the 0. The priority is fixed here and not updated later.
        const auto place = std::ranges::upper_bound(residences, entry.priorityValue, std::greater(),
                                                    &SimulationPropertyNeedEntry::priorityValue);
        residences.insert(place, std::move(entry));
    }
}

void SimulationPropertyNeed::RemoveBuilding(const SimulationBuilding& building) {
    const NeedUsage usage = building.BuildingNeedUsage();
    if (usage != NeedUsage::Provide && usage != NeedUsage::Consume) return;
    Entries& entries = usage == NeedUsage::Provide ? businesses : residences;
    // Finds the first entry of the building, so one call takes out one entry.
    const auto entry =
        std::ranges::find_if(entries, [&](const auto& each) { return each.building.get() == &building; });
    if (entry == entries.end()) {
        throw MissingTargetError(
            Format("Trying to remove simulation building {0} of type {1} in property {2} but was not found",
                   building.GetUniqueId(), EnumName(usage),
                   building.Property() ? building.Property()->GetUniqueId() : UniqueId()));
    }
    (usage == NeedUsage::Provide ? needProvided : needConsumed) -= entry->Need().NeedTotalMaxValue();
    // Follows the subtraction, which still reads through entry. That maximum must be the same as
    // when the building was added, or the total drifts.
    entries.erase(entry);
}

void SimulationPropertyNeed::Clear() {
    needConsumed = needProvided = 0;
    businesses.clear();
    residences.clear();
}

void SimulationPropertyNeed::Distribute() {
    for (const auto& business : businesses) business.Need().Reset();
    for (const auto& residence : residences) {
        // FillNeed adds to what is there, so without the reset a second run would start from the
        // first one's fill.
        residence.Need().Reset();
        residence.Need().FillNeed(needProvided);
    }
}

float SimulationPropertyNeed::GetNeedMetRatio() const {
    // No demand counts as met, which also avoids a division by 0. 30 against 40 gives 0.75, and 50
    // against 40 gives 1.
    return needProvided >= needConsumed ? 1
                                        : static_cast<float>(needProvided) / static_cast<float>(needConsumed);
}

}  // namespace Velmora
