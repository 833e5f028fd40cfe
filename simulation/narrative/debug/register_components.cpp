/*
 * Registers the narrative debug page under its path in the debug menu.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/narrative/debug/narrative_service_menu_page.h"

namespace Velmora {

void RegisterSimulationNarrativeDebugComponents() {
    RegisterDebugPages<NarrativeServiceMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
