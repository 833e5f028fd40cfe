/*
 * Declares a tab of property cards, with its slots and the colour groups that gather them. The tab
 * creates groups and slots under its content and keeps refs to them for refreshing and lookup. A
 * slot reports a purchase through a callback that the tab's user sets.
 */
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "screens/build_menu/card_slot.h"
#include "screens/build_menu/scrollable_menu_tab.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

class Image;
class Template;

class PropertyInventoryCardSlot : public CardSlot {
public:
    // Receives the slot's entity. As long as it is unset, a tap on the buy button does nothing.
    std::function<void(const std::shared_ptr<GameEntity>&)> onPurchaseButtonTriggered;

    static void Describe(Description& slot);

private:
    void BuildOrBuyCallback() override;
    void UpgradeCallback() override;
    int AvailableUpgradeCount() const override;
    bool IsUsable() const override;  // most lots cost no copy of their card
    bool IsButtonVisible(CardSlotButtons button) const override;

    std::string buildingInsufficientFundsKey;
    bool hasAskedForUpgrade = false;  // the ceremony's end replaces the slot
};

// The lots of one colour, and the bonus for owning them all.
class ColorGroupBonusSlot : public Component {
public:
    void Initialize(const GameEntity& property);
    void AddCardSlot(CardSlot& slot) { slot.Object().SetParent(&layoutGroup->Object(), false); }
    void AdjustWidth(int numCards, float cardWidth);
    static void Describe(Description& group);

private:
    Ref<UiRect> layoutGroup;
    // Added once per card in AdjustWidth, so it should match the gap that the layout leaves
    // between slots.
    float spacing = 20;
    Ref<Image> banner, neighbourhoodBonusIcon;
    Ref<SceneObject> lockIcon;
    Ref<LocalizedText> propertyTally, bonusPercentageActive, bonusPercentageInactive;
};

// The cards of one kind of property.
class PropertyInventoryScrollableMenuTab : public ScrollableMenuTab {
public:
    // Call it before CreateCardSlot with the same properties; slots made earlier would not find
    // their group. Repeated calls add only neighbourhoods not yet present.
    void CreateColorGroupBonusSlots(const std::vector<std::shared_ptr<GameEntity>>& properties);
    PropertyInventoryCardSlot& CreateCardSlot(const std::shared_ptr<GameEntity>& card,
                                              std::shared_ptr<IPlayerProxy> player,
                                              std::shared_ptr<const IBuffController> buffs);
    void Show() override;
    void Clear() override;
    void Refresh() override;
    static void Describe(Description& tab);

private:
    std::shared_ptr<const Template> propertyInventoryCardSlotBlueprint, colorGroupBonusComponentBlueprint;
    Ref<SceneObject> emptyNotice;

    std::vector<Ref<PropertyInventoryCardSlot>> propertyCardSlotList;
    // Railroads and utilities have no entry, so their slots stay directly in the content.
    std::map<NeighbourhoodType::Enum, Ref<ColorGroupBonusSlot>> colorGroupBonusSlots;
};

}  // namespace Velmora
