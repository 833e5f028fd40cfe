/*
 * Registers StillyardSettings as the record kind for assets ending in ".settings.yaml".
 */
#include "engine/assets/records.h"
#include "features/board/wheel/screen/stillyard_settings.h"

namespace Velmora {

void RegisterFeaturesBoardAssets(Assets& assets) {
    AddRecordKind<StillyardSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
