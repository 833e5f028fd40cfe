/*
 * Registers CardPackServiceProvider as a component whenever the function below is called.
 */
#include "simulation/card_packs/card_pack_service.h"

namespace Velmora {

void RegisterSimulationCardPacksComponents() {
    RegisterComponents<CardPackServiceProvider>();
}

}  // namespace Velmora
