/*
 * Registers the markers, the icon and the selection provider as component types. LandmassMarker
 * itself is left out: it is abstract and can't be created.
 */
#include "engine/scene/component_type.h"
#include "world/landmass/constant_screen_size_icon.h"
#include "world/landmass/landmass_marker.h"
#include "world/landmass/landmass_selection_service_provider.h"

namespace Velmora {

void RegisterWorldLandmassComponents() {
    RegisterComponents<AirportLandmassMarker, ConstantScreenSizeIcon, LandmarkLandmassMarker,
                       LandmassSelectionServiceProvider, ParkingLandmassMarker, PrisonLandmassMarker,
                       ServicesLandmassMarker, TrainStationLandmassMarker>();
}

}  // namespace Velmora
