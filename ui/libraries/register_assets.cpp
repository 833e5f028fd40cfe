/*
 * Ties each kind of library record to its file suffix; sprite libraries aren't among them, as they
 * are components on templates.
 */
#include "engine/assets/records.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/color_ramp_library.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/libraries/loading_screen_library.h"

namespace Velmora {

void RegisterUiLibrariesAssets(Assets& assets) {
    // Each suffix has to differ, since it tells the record kinds apart.
    AddRecordKind<ColorReferenceLibrary>(assets, ".colors.yaml");
    AddRecordKind<ColorRampLibrary>(assets, ".ramps.yaml");
    AddRecordKind<FeatureUnlockAssetLibrary>(assets, ".unlocks.yaml");
    AddRecordKind<LoadingScreenLibrary>(assets, ".loading.yaml");
}

}  // namespace Velmora
