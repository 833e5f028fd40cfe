#include "engine/assets/authored_kind.h"
#include "world/props/batchable_animation.h"

namespace Velmora {

void RegisterWorldPropsAssets(Assets& assets) {
    AddAuthoredKind<BatchableAnimation>(assets, ".batch.yaml", &BatchableAnimation::Read);
}

}  // namespace Velmora
