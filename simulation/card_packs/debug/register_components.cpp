/*
 * Registers the card pack debug page with the debug notebook under the label "ECON:Economy".
 */
#include "core/debug/debug_notebook.h"
#include "simulation/card_packs/debug/card_pack_service_entry_menu_page.h"

namespace Velmora {

void RegisterSimulationCardPacksDebugComponents() {
    RegisterDebugPages<CardPackServiceEntryMenuPage>("ECON:Economy");
}

}  // namespace Velmora
