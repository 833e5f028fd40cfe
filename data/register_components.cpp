/*
 * Registers the components for saves and databases in one call, and in developer builds their
 * debug pages too.
 */
#include "data/register_components.h"

#include "data/database/protocol_database_service_provider.h"
#include "data/save/local_save_service_provider.h"
#include "engine/scene/component_type.h"

#if VELMORA_DEVELOPER
#include "core/debug/debug_notebook.h"
#include "data/database/debug/database_entry_menu_page.h"
#include "data/save/debug/save_service_entry_menu_page.h"
#endif

namespace Velmora {

void RegisterDataComponents() {
    RegisterComponents<LocalSaveManagerServiceProvider, ProtocolDatabaseServiceProvider,
                       ProtocolDatabaseLiveServiceProvider>();
#if VELMORA_DEVELOPER
    // Both page types are known only under VELMORA_DEVELOPER, because their headers are included
    // under the same condition.
    RegisterDebugPages<DatabaseEntryMenuPage, SaveServiceEntryMenuPage>("DATA:Data");
#endif
}

}  // namespace Velmora
