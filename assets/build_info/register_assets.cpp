/*
 * Makes BuildInfo a kind of asset, read from texts ending in ".settings.yaml".
 */
#include "assets/build_info/build_info.h"
#include "engine/assets/records.h"

namespace Velmora {

void RegisterAssetsBuildInfoAssets(Assets& assets) {
    AddRecordKind<BuildInfo>(assets, ".settings.yaml");
}

}  // namespace Velmora
