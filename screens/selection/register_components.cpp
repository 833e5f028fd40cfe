/*
 * Registers the components of the selection screens in three groups: the panels and views of
 * buildings, the tags and tooltips of properties, and the tabs of a lot.
 */
#include "screens/selection/building_selection_view.h"
#include "screens/selection/property_selection_views.h"
#include "screens/selection/property_tabs.h"

namespace Velmora {

void RegisterScreensSelectionComponents() {
    RegisterComponents<BuildingSelectionCollapsedPanel, BuildingSelectionExpandedPanel,
                       BuildingSelectionNeedIcon, ExpandableBuildingSelectionView, UpgradeBubblePanel,
                       UpgradeCeremonyBuildingSelectionViewManager>();
    // The bases that the tags, tabs and tooltips share are absent from these lists, which name
    // only the classes derived from them.
    RegisterComponents<BuffRentProductionBanner, ExpandablePropertySelectionView, FullInTooltip,
                       PropertySelectionCollapsedPanel, PropertySelectionStateHandler,
                       PropertySelectionTooltips, RentedPropertySelectionView, RentTooltip,
                       UtilitiesSelectionViewUnlock>();
    RegisterComponents<BuiltPropertySelectionTab, PopulationPropertySelectionTab,
                       ProductionTimePropertySelectionTab, RentLimitPropertySelectionTab,
                       RentPerHourPropertySelectionTab, WealthPropertySelectionTab>();
}

}  // namespace Velmora
