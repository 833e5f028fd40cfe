/*
 * Fills a fixed row of buttons with the sub-categories of a building type and keeps their colours
 * and badges up to date. Init hands out the ids and click actions, and Refresh later finds the tab
 * of each button by that id. Init therefore has to run again when the container changes.
 */
#include "screens/build_menu/sub_category_filter.h"

#include "engine/ui/field_kinds.h"
#include "screens/build_menu/sub_category_tab_content_container.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void BuildMenuSubCategoryFilterButton::Init(const UniqueId& id, std::function<void()> action) {
    subCategoryId = id;
    // The tag goes onto a copy. The plain id stays in subCategoryId, because Refresh looks up the
    // tab by it, and it is also the key of the label.
    SetFilter(UniqueId(id).AddTag(Tags::MenuSubFilter), PlayerAction::BuildMenuSubcategoryChanged,
              std::move(action));
    buttonText->LocalizeKey(id.RawValue());
}

void BuildMenuSubCategoryFilterButton::SetSelected(bool isSelected) {
    buttonImage->SetColor(isSelected ? selectedColor : unselectedColor);
}

// Both properties are set in either case, since the same button may serve a type with one
// sub-category and later one with several.
void BuildMenuSubCategoryFilterButton::SetOnlyOne(bool isOnlyOne) {
    buttonImage->SetEnabled(!isOnlyOne);
    buttonText->SetMaterial(isOnlyOne ? headingStyle : nullptr);
}

// With 2 new cards and 3 upgrades the top badge shows 2 and the bottom one 3. With 0 and 3 the top
// badge shows 3 in the upgrade colour and the bottom one is hidden. With 0 and 0 both are hidden.
void BuildMenuSubCategoryFilterButton::ShowNotifications(int newCards, int upgrades) {
    topNotificationIcon->Object().SetActive(newCards > 0 || upgrades > 0);
    topNotificationIcon->SetColor(newCards > 0 ? buildNotificationColor : upgradeNotificationColor);
    ShowCount(*topNotificationNumber, newCards > 0 ? newCards : upgrades);
    bottomNotificationIcon->Object().SetActive(newCards > 0 && upgrades > 0);
    bottomNotificationIcon->SetColor(upgradeNotificationColor);
    ShowCount(*bottomNotificationNumber, upgrades);
}

void BuildMenuSubCategoryFilterButton::Describe(Description& button) {
    using Self = BuildMenuSubCategoryFilterButton;
    button.Add<&Self::buttonText, &Self::buttonImage, &Self::selectedColor, &Self::unselectedColor,
               &Self::headingStyle, &Self::topNotificationIcon, &Self::bottomNotificationIcon,
               &Self::topNotificationNumber, &Self::bottomNotificationNumber, &Self::buildNotificationColor,
               &Self::upgradeNotificationColor>();
}

void BuildMenuSubCategoryFilter::Init(const SubCategoryTabContentContainer& tabs,
                                      const std::function<void(const UniqueId&)>& onClick) {
    const std::vector<UniqueId>& ids = tabs.SubCategories();
    for (std::size_t i = 0; i < subCategoryButtons.size(); ++i) {
        // The action holds copies of the callback and the id, so a later click doesn't depend on
        // the container that was passed in.
        if (i < ids.size()) subCategoryButtons[i]->Init(ids[i], [onClick, id = ids[i]] { onClick(id); });
        subCategoryButtons[i]->SetOnlyOne(ids.size() == 1);
        subCategoryButtons[i]->Object().SetActive(i < ids.size());
    }
}

void BuildMenuSubCategoryFilter::Refresh(const SubCategoryTabContentContainer& tabs) {
    for (const auto& button : subCategoryButtons) {
        const auto tab = tabs.Tab(button->SubCategoryId());
        // A button that Init left without a sub-category may still carry the id of an earlier
        // type, for which there is no tab here.
        if (!tab) continue;
        button->SetSelected(button->SubCategoryId() == tabs.ActiveSubCategory());
        button->ShowNotifications(tab->NewCardCount(), tab->UpgradeCount());
    }
}

void BuildMenuSubCategoryFilter::Describe(Description& filter) {
    filter.Add<&BuildMenuSubCategoryFilter::subCategoryButtons>();
}

}  // namespace Velmora
