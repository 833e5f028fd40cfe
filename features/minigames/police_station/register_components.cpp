/*
 * Registers the component types of the police station game in one call; a new one belongs in this
 * list.
 */
#include "features/minigames/police_station/police_station_minigame_controller.h"
#include "features/minigames/police_station/street_map.h"

namespace Velmora {

void RegisterFeaturesMinigamesPoliceStationComponents() {
    RegisterComponents<PoliceStationMinigameFacade, PoliceStationMinigameController, RouteBoard, StreetMap,
                       RoutePicture>();
}

}  // namespace Velmora
