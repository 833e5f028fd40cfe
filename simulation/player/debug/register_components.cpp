/*
 * Registers the currency, profile and city travel pages together under one economy entry.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/player/debug/player_pages.h"

namespace Velmora {

void RegisterSimulationPlayerDebugComponents() {
    RegisterDebugPages<PlayerDebugMenuPage, PlayerProfileDebugMenuPage, CityTravelDebugPage>("ECON:Economy");
}

}  // namespace Velmora
