/*
 * Keeps the tabs of one building type and remembers which of them is active. The constructor sorts
 * the ids and picks the first active one; showing, hiding and switching then go through a lookup
 * by the active id. That lookup gives null for an unknown id, so with no tabs these calls do
 * nothing.
 */
#include "screens/build_menu/sub_category_tab_content_container.h"

namespace Velmora {

SubCategoryTabContentContainer::SubCategoryTabContentContainer(Tabs subCategoryTabs, const UniqueId& wanted)
    : tabs(std::move(subCategoryTabs)) {
    for (const auto& [id, tab] : tabs) subCategories.push_back(id);
    std::ranges::sort(subCategories,
                      [](const UniqueId& a, const UniqueId& b) { return UniqueId::Compare(a, b) < 0; });
    if (!subCategories.empty()) activeSubCategory = tabs.contains(wanted) ? wanted : subCategories.front();
}

Ref<BuildMenuScrollableMenuTab> SubCategoryTabContentContainer::Tab(const UniqueId& subCategory) const {
    return tabs.contains(subCategory) ? tabs.at(subCategory) : nullptr;
}

void SubCategoryTabContentContainer::ChangeCurrentSubCategory(const UniqueId& subCategory) {
    // Hiding looks up the tab by the active id, so it must come before the change. Afterwards it
    // would hide the new tab and leave the old one visible.
    HideCurrentSubCategory();
    activeSubCategory = subCategory;
    ShowCurrentSubCategory();
}

void SubCategoryTabContentContainer::ShowCurrentSubCategory() const {
    if (const auto tab = CurrentMenuTab()) tab->Show();
}

void SubCategoryTabContentContainer::HideCurrentSubCategory() const {
    if (const auto tab = CurrentMenuTab()) tab->Hide();
}

void SubCategoryTabContentContainer::ClearContent() {
    // The map is emptied before the first tab is recycled, so a lookup during the loop finds
    // nothing, and a second call has nothing to give back.
    for (const auto& [id, tab] : std::exchange(tabs, {})) {
        if (tab) tab->Recycle();
    }
}

void SubCategoryTabContentContainer::SetAsDirty() const {
    for (const auto& [id, tab] : tabs) tab->SetAsDirty();
}

int SubCategoryTabContentContainer::GetAllNewCardsCount() const {
    int count = 0;
    for (const auto& [id, tab] : tabs) count += tab->NewCardCount();
    return count;
}

int SubCategoryTabContentContainer::GetAllNewUpgradesCount() const {
    int count = 0;
    for (const auto& [id, tab] : tabs) count += tab->UpgradeCount();
    return count;
}

}  // namespace Velmora
