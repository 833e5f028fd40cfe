/*
 * Registers the component types of the property inventory and its city level tab, and declares the
 * pool of level reward components, so a new component type for these screens is added here.
 */
#include "screens/cards/blueprint_pools.h"
#include "screens/inventory/city_level_rewards.h"
#include "screens/inventory/property_inventory_view.h"
#include "screens/inventory/property_tab.h"

namespace Velmora {

void RegisterScreensInventoryComponents() {
    RegisterComponents<ColorGroupBonusSlot, PropertyInventoryCardSlot, PropertyInventoryScrollableMenuTab,
                       PropertyInventoryView>();
    RegisterComponents<CityLevelCityBanner, CityLevelRewardComponent, CityLevelRewardSlot,
                       CityLevelScrollableMenuTab>();
    BlueprintPools::Declare<CityLevelRewardComponentPool>("Inventory/Level", 7);
}

}  // namespace Velmora
