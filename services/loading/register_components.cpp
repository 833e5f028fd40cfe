/*
 * Hands the three components of loading to RegisterComponents in a single call, as template
 * arguments without any values.
 */
#include "services/loading/attribution_settings.h"
#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"

namespace Velmora {

void RegisterServicesLoadingComponents() {
    RegisterComponents<AttributionSettings, GameInitServiceProvider, GameLoadingServiceProvider>();
}

}  // namespace Velmora
