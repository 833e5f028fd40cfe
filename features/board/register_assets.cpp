#include "engine/assets/records.h"
#include "features/board/reward_sprites.h"
#include "features/board/wheel/screen/stillyard_settings.h"

namespace Velmora {

void RegisterFeaturesBoardAssets(Assets& assets) {
    AddRecordKind<RewardSprites>(assets, ".settings.yaml");
    AddRecordKind<StillyardSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
