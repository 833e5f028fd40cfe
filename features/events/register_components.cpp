#include "engine/scene/component_type.h"
#include "features/events/kill_switches.h"

namespace Velmora {

void RegisterFeaturesEventsComponents() {
    RegisterComponents<KillSwitches>();
}

}  // namespace Velmora
