/*
 * Registers the components of the world's effects in one call. ParticleSystemLibrary is absent
 * because it is a record, which is registered with the assets.
 */
#include "world/effects/building_placement_shake_controller.h"
#include "world/effects/particle_system_library_resource_service_provider.h"
#include "world/effects/particle_system_segmentation.h"

namespace Velmora {

void RegisterWorldEffectsComponents() {
    RegisterComponents<BuildingPlacementShakeController, ParticleSystemLibraryResourceServiceProvider,
                       ParticleSystemSegmentation, ParticleVFXController>();
}

}  // namespace Velmora
