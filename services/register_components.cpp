#include "services/register_components.h"

#include "engine/scene/component_type.h"
#include "services/backend/login/backend_user_service_provider.h"
#include "services/loading/city_session.h"
#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"
#include "services/loading/tempory_game_restarter.h"

namespace Velmora {

void RegisterServicesComponents() {
    RegisterComponents<BackendUserServiceProvider>();
    RegisterComponents<CitySession, GameInitServiceProvider, GameLoadingServiceProvider,
                       TemporyGameRestarter>();
}

}  // namespace Velmora
