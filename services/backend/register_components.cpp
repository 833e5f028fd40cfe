/*
 * Hands the backend's providers for remote data, for localization and for the player's login to
 * RegisterComponents in a single call.
 */
#include "services/backend/content/backend_localization_provider.h"
#include "services/backend/content/backend_resources_provider.h"
#include "services/backend/login/backend_user_service_provider.h"

namespace Velmora {

void RegisterServicesBackendComponents() {
    RegisterComponents<BackendRemoteDatabaseProvider, BackendRemoteLocalizationProvider,
                       BackendUserServiceProvider>();
}

}  // namespace Velmora
