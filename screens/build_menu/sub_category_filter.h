#pragma once

#include "engine/ui/image.h"
#include "screens/build_menu/type_filter.h"

namespace Velmora {

class SubCategoryTabContentContainer;
struct LabelStyle;

// Its badges show the cards that wait to be built and, below them or else in their place, the upgrades.
class BuildMenuSubCategoryFilterButton : public FilterButton {
public:
    void Init(const UniqueId& id, std::function<void()> action);
    const UniqueId& SubCategoryId() const { return subCategoryId; }
    void SetSelected(bool isSelected);
    void SetOnlyOne(bool isOnlyOne);  // a heading then: there is nothing to choose
    void ShowNotifications(int newCards, int upgrades);
    static void Describe(Description& button);

private:
    Ref<LocalizedText> buttonText;
    Ref<Image> buttonImage;
    Color selectedColor, unselectedColor;
    std::shared_ptr<const LabelStyle> headingStyle;
    Ref<Image> topNotificationIcon, bottomNotificationIcon;
    Ref<LocalizedText> topNotificationNumber, bottomNotificationNumber;
    Color buildNotificationColor, upgradeNotificationColor;
    UniqueId subCategoryId;
};

// Sub-categories beyond its buttons can't be chosen.
class BuildMenuSubCategoryFilter : public Component {
public:
    void Init(const SubCategoryTabContentContainer& tabs,
              const std::function<void(const UniqueId&)>& onClick);
    void Refresh(const SubCategoryTabContentContainer& tabs);  // the selection and the badges
    static void Describe(Description& filter);

private:
    std::vector<Ref<BuildMenuSubCategoryFilterButton>> subCategoryButtons;
};

}  // namespace Velmora
