/*
 * Registers the save service's debug page, and nothing else.
 */
#include "core/debug/debug_notebook.h"
#include "data/save/debug/save_service_entry_menu_page.h"

namespace Velmora {

void RegisterDataSaveDebugComponents() {
    RegisterDebugPages<SaveServiceEntryMenuPage>("DATA:Data");
}

}  // namespace Velmora
