/*
 * Makes the full mission page and its buttons-only variant available under the same debug heading.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/missions/debug/mission_service_menu_page.h"

namespace Velmora {

void RegisterSimulationMissionsDebugComponents() {
    RegisterDebugPages<MissionCheatsMenuPage, MissionServiceMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
