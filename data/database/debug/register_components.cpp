/*
 * Registers the database's debug page under the name "DATA:Data".
 */
#include "core/debug/debug_notebook.h"
#include "data/database/debug/database_entry_menu_page.h"

namespace Velmora {

void RegisterDataDatabaseDebugComponents() {
    RegisterDebugPages<DatabaseEntryMenuPage>("DATA:Data");
}

}  // namespace Velmora
