/*
 * Registers the three database service providers, the live one among them, in one call.
 */
#include "data/database/protocol_database_service_provider.h"

namespace Velmora {

void RegisterDataDatabaseComponents() {
    RegisterComponents<ProtocolDatabaseServiceProvider, ProtocolDatabaseLiveServiceProvider,
                       WipDatabaseServiceProvider>();
}

}  // namespace Velmora
