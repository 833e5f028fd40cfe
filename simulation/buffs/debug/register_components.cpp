/*
 * Registers the buff page with the debug pages, under "ECON:Economy".
 */
#include "core/debug/debug_notebook.h"
#include "simulation/buffs/debug/buff_service_entry_menu_page.h"

namespace Velmora {

void RegisterSimulationBuffsDebugComponents() {
    RegisterDebugPages<BuffServiceEntryMenuPage>("ECON:Economy");
}

}  // namespace Velmora
