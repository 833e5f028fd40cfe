#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "world/visual_city/visual_color_setup.h"

namespace Velmora {

struct VisualBuildingSetupData {
    UniqueId buildingType;
    VisualColorSetup colorSetup;

    static void Describe(Description& entry);
};

// The colours that tell the types of buildings apart while the player places one.
struct VisualBuildingSetup {
    VisualBuildingSetup();

    std::vector<VisualBuildingSetupData> colorForBuildingUniqueId;

    // The entry whose type fits the building with the most tags, the first of equals; nullptr when none fits.
    const VisualBuildingSetupData* Find(const UniqueId& building) const;

    static void Describe(Description& setup);
};

}  // namespace Velmora
