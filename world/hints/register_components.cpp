/*
 * Registers the mission hint provider as a component type.
 */
#include "engine/scene/component_type.h"
#include "world/hints/mission_hint_service.h"

namespace Velmora {

void RegisterWorldHintsComponents() {
    RegisterComponents<MissionHintServiceProvider>();
}

}  // namespace Velmora
