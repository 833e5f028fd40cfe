/*
 * Makes AssetPackBundleConfig a kind of asset, read from texts ending in ".packs.yaml".
 */
#include "assets/packs/asset_bundle.h"
#include "engine/assets/records.h"

namespace Velmora {

void RegisterAssetsPacksAssets(Assets& assets) {
    AddRecordKind<AssetPackBundleConfig>(assets, ".packs.yaml");
}

}  // namespace Velmora
