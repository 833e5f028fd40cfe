/*
 * Registers the providers for playing pieces and for checking names in one call.
 */
#include "simulation/profile/player_token_service.h"
#include "simulation/profile/profanity_handling_service.h"

namespace Velmora {

void RegisterSimulationProfileComponents() {
    RegisterComponents<PlayerTokenServiceProvider, ProfanityHandlingServiceProvider>();
}

}  // namespace Velmora
