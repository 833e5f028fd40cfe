#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"
#include "services/loading/tempory_game_restarter.h"

namespace Velmora {

void RegisterServicesLoadingComponents() {
    RegisterComponents<GameInitServiceProvider, GameLoadingServiceProvider, TemporyGameRestarter>();
}

}  // namespace Velmora
