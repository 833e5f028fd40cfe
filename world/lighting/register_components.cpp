/*
 * Registers the providers for lighting setups and for visual effects as component types.
 */
#include "engine/scene/component_type.h"
#include "world/lighting/lighting_setup_service.h"
#include "world/lighting/visual_effect_service.h"

namespace Velmora {

void RegisterWorldLightingComponents() {
    RegisterComponents<LightingSetupProvider, VisualEffectServiceProvider>();
}

}  // namespace Velmora
