/*
 * Keeps a table of colours by type of building, which the constructor fills with defaults, and
 * picks the entry for a given building from it. Describe names the table and the fields of its
 * entries.
 */
#include "world/buildings/visual_building_setup.h"

#include "core/ids/consts_filter.h"
#include "core/ids/field_kinds.h"

namespace Velmora {

VisualBuildingSetup::VisualBuildingSetup()
    : colorForBuildingUniqueId{{ConstsFilter::House, {White, {0.75f, 1, 0.75f}}},
                               {ConstsFilter::Hotel, {White, {0.75f, 1, 0.75f}}},
                               {ConstsFilter::Business, {White, {0.75f, 0.75f, 1}}},
                               {ConstsFilter::Decoration, {White, {1, 0.92f, 0.75f}}},
                               {ConstsFilter::Utility, {White, {0.75f, 0.75f, 0.75f}}},
                               {ConstsFilter::Railroad, {White, {0.75f, 0.75f, 0.75f}}}} {}

const VisualBuildingSetupData* VisualBuildingSetup::Find(const UniqueId& building) const {
    const auto tagCount = [](const VisualBuildingSetupData& entry) {
        return entry.buildingType.GetTagContainer().Tags().Count();
    };
    const VisualBuildingSetupData* best = nullptr;
    for (const VisualBuildingSetupData& entry : colorForBuildingUniqueId) {
        // Strictly more tags are needed to replace the best entry, so the earlier of equals stays:
        // if entries with 1, 2 and 2 tags all fit, the second is returned. Testing best first
        // keeps tagCount from reading a null entry.
        if (building.Is(entry.buildingType) && (!best || tagCount(entry) > tagCount(*best))) best = &entry;
    }
    return best;
}

void VisualBuildingSetupData::Describe(Description& entry) {
    using Self = VisualBuildingSetupData;
    entry.Add<&Self::buildingType, &Self::colorSetup>();
}

void VisualBuildingSetup::Describe(Description& setup) {
    setup.Add<&VisualBuildingSetup::colorForBuildingUniqueId>();
}

}  // namespace Velmora
