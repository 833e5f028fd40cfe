/*
 * Registers the providers for rent boosts and upgrade costs as scene components.
 */
#include "engine/scene/component_type.h"
#include "simulation/buffs/buff_providers.h"
#include "simulation/buffs/buff_service.h"

namespace Velmora {

void RegisterSimulationBuffsComponents() {
    RegisterComponents<BuffBoostRentServiceProvider, BuffUpgradeCostServiceProvider>();
}

}  // namespace Velmora
