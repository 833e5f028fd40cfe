/*
 * Ties animation libraries to the file ending under which their records are stored.
 */
#include "engine/assets/records.h"
#include "world/animation/animation_library.h"

namespace Velmora {

void RegisterWorldAnimationAssets(Assets& assets) {
    AddRecordKind<AnimationLibrary>(assets, ".movements.yaml");
}

}  // namespace Velmora
