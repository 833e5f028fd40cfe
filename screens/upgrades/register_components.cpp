/*
 * Hands the two card managers of the upgrade ceremonies to the engine's component registry.
 */
#include "engine/scene/component_type.h"
#include "screens/upgrades/card_upgrade_managers.h"

namespace Velmora {

void RegisterScreensUpgradesComponents() {
    RegisterComponents<UpgradeCeremonyBuildCardManager, UpgradeCeremonyPropertyCardManager>();
}

}  // namespace Velmora
