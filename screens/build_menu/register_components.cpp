/*
 * Makes the components of the build menu known to the engine and declares the pools from which its
 * slots and tabs are taken.
 */
#include "screens/build_menu/build_menu_view.h"
#include "screens/build_menu/building_edit_view.h"
#include "screens/build_menu/card_drag.h"
#include "screens/build_menu/need_shortcut_card_slot.h"
#include "screens/build_menu/sub_category_filter.h"
#include "screens/cards/blueprint_pools.h"

namespace Velmora {

void RegisterScreensBuildMenuComponents() {
    RegisterComponents<BuildingEditView, BuildMenuBuildingTypeFilter, BuildMenuCardSlot,
                       BuildMenuDragController, BuildMenuScrollableMenuTab, BuildMenuSubCategoryFilter,
                       BuildMenuSubCategoryFilterButton, BuildMenuView, CardDragHandler, NeedShortcutCardSlot,
                       ScrollableMenuTab, TypeFilterButtonItem>();
    BlueprintPools::Declare<BuildMenuCardSlotPool>("BuildMenu/CardSlot", 35);
    BlueprintPools::Declare<BuildMenuScrollableMenuTabPool>("BuildMenu/Strip", 1);
    // This slot derives from BuildMenuCardSlot but has a pool of its own, since its blueprint must
    // also bring a move button with a label.
    BlueprintPools::Declare<NeedShortcutCardSlotPool>("BuildMenu/NeedShortcutSlot", 6);
}

}  // namespace Velmora
