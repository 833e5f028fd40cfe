/*
 * Registers the content availability page among the debug pages under PROGRESS:Progression.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/access/debug/content_availability_debug_menu_page.h"

namespace Velmora {

void RegisterSimulationAccessDebugComponents() {
    RegisterDebugPages<ContentAvailabilityDebugMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
