/*
 * Makes AssetLibraryStorage a kind of asset, read from texts ending in ".props.yaml".
 */
#include "assets/library/asset_library_storage.h"
#include "engine/assets/records.h"

namespace Velmora {

void RegisterAssetsLibraryAssets(Assets& assets) {
    AddRecordKind<AssetLibraryStorage>(assets, ".props.yaml");
}

}  // namespace Velmora
