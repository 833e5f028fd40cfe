/*
 * Registers ParticleSystemLibrary as the record kind of texts ending in .effects.yaml.
 */
#include "engine/assets/records.h"
#include "world/effects/particle_vfx_controller.h"

namespace Velmora {

void RegisterWorldEffectsAssets(Assets& assets) {
    AddRecordKind<ParticleSystemLibrary>(assets, ".effects.yaml");
}

}  // namespace Velmora
