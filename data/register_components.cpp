#include "data/register_components.h"

#include "data/database/protocol_database_service_provider.h"
#include "data/save/local_save_service_provider.h"
#include "engine/scene/component_type.h"

namespace Velmora {

void RegisterDataComponents() {
    RegisterComponents<LocalSaveManagerServiceProvider, ProtocolDatabaseServiceProvider,
                       ProtocolDatabaseLiveServiceProvider>();
}

}  // namespace Velmora
