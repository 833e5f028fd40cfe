/*
 * Registers the fire station's facade, controller and window component in one call.
 */
#include "features/minigames/fire_station/fire_station_controller.h"

namespace Velmora {

void RegisterFeaturesMinigamesFireStationComponents() {
    RegisterComponents<FireStationMinigameFacade, FireStationController, FireStationWindow>();
}

}  // namespace Velmora
