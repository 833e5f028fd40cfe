/*
 * Hands the component types of the transport game to the engine's registration in one call.
 */
#include "features/minigames/transport/transport_controller.h"

namespace Velmora {

void RegisterFeaturesMinigamesTransportComponents() {
    RegisterComponents<TransportMiniGameFacade, TransportMiniGameController, VehicleSpawner,
                       VehicleDisplay>();
}

}  // namespace Velmora
