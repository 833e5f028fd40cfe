/*
 * Registers the blocker views, the ceremony input blocker and the front end service's provider as
 * components.
 */
#include "engine/scene/component_type.h"
#include "screens/front_end/blocker_views.h"
#include "screens/front_end/ui_front_end_service.h"

namespace Velmora {

void RegisterScreensFrontEndComponents() {
    RegisterComponents<CeremonyBlockerView, CeremonyInputBlocker, GameplayBlockerView,
                       UiFrontEndServiceProvider>();
}

}  // namespace Velmora
