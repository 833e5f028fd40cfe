/*
 * Registers both card inventory debug pages together under one notebook path; the function has to
 * be called for them to appear.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/cards/debug/card_inventory_quick_cheats_menu_page.h"
#include "simulation/cards/debug/card_inventory_service_entry_menu_page.h"

namespace Velmora {

void RegisterSimulationCardsDebugComponents() {
    RegisterDebugPages<CardInventoryQuickCheatsMenuPage, CardInventoryServiceEntryMenuPage>("ECON:Economy");
}

}  // namespace Velmora
