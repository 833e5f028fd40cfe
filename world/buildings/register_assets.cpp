/*
 * Lets VisualBuildingSetup be loaded as an asset from files ending in .colors.yaml.
 */
#include "engine/assets/records.h"
#include "world/buildings/visual_building_setup.h"

namespace Velmora {

void RegisterWorldBuildingsAssets(Assets& assets) {
    AddRecordKind<VisualBuildingSetup>(assets, ".colors.yaml");
}

}  // namespace Velmora
