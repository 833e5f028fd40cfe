/*
 * Lets the assets load files that end in ".gamecolors.yaml" as ColorSettings records.
 */
#include "engine/assets/records.h"
#include "features/minigames/kit/color_settings.h"

namespace Velmora {

void RegisterFeaturesMinigamesKitAssets(Assets& assets) {
    AddRecordKind<ColorSettings>(assets, ".gamecolors.yaml");
}

}  // namespace Velmora
