#pragma once

#include "engine/base/ordered_map.h"
#include "screens/build_menu/build_menu_scrollable_menu_tab.h"

namespace Velmora {

// The tabs of one building type, one for each sub-category. A type without cards has none.
class SubCategoryTabContentContainer {
public:
    using Tabs = OrderedMap<UniqueId, Ref<BuildMenuScrollableMenuTab>>;

    // Begins with the wanted sub-category if it has that, otherwise with the first.
    SubCategoryTabContentContainer(Tabs subCategoryTabs, const UniqueId& wanted);

    const std::vector<UniqueId>& SubCategories() const { return subCategories; }  // sorted
    const UniqueId& ActiveSubCategory() const { return activeSubCategory; }
    Ref<BuildMenuScrollableMenuTab> CurrentMenuTab() const { return Tab(activeSubCategory); }
    Ref<BuildMenuScrollableMenuTab> Tab(const UniqueId& subCategory) const;

    void ChangeCurrentSubCategory(const UniqueId& subCategory);
    void ShowCurrentSubCategory() const;
    void HideCurrentSubCategory() const;
    void ClearContent();      // the tabs go back to their pool
    void SetAsDirty() const;  // all are sorted again before they are next shown

    int GetAllNewCardsCount() const;
    int GetAllNewUpgradesCount() const;

private:
    Tabs tabs;
    std::vector<UniqueId> subCategories;
    UniqueId activeSubCategory;
};

}  // namespace Velmora
