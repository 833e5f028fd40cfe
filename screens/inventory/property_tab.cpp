/*
 * Fills a tab with property cards and handles the taps on them. The owner first has the colour
 * groups made, then one slot per property, which moves into the group of its neighbourhood or
 * stays directly in the content if there is none. Refresh then brings buttons and the empty notice
 * into line, and Clear takes everything down for the next round. A slot hands purchases to its
 * callback but starts upgrades itself, with a ceremony and a request.
 */
#include "screens/inventory/property_tab.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "messages/cards.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "ui/libraries/sprite_library.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void PropertyInventoryCardSlot::Describe(Description& slot) {
    CardSlot::Describe(slot);
    slot.Add<&PropertyInventoryCardSlot::buildingInsufficientFundsKey>();
}

// Buying is offered until the lot is purchased, upgrading once there are enough cards; other kinds
// of button stay hidden.
bool PropertyInventoryCardSlot::IsButtonVisible(CardSlotButtons button) const {
    if (button == CardSlotButtons::BuildOrBuy) return !cardModule->Purchased();
    return button == CardSlotButtons::Upgrade && upgradeModule->HasEnoughCardsToUpgrade(*cardModule);
}

int PropertyInventoryCardSlot::AvailableUpgradeCount() const {
    return upgradeModule->GetUpgradeTokenCount(*cardModule);
}

bool PropertyInventoryCardSlot::IsUsable() const {
    // With a requirement of 0, a lot passes with 0 copies and only the unlock conditions decide.
    return unlockabilityModule->Satisfied() &&
           cardModule->CopiesCount() >= cardModule->CardPurchaseRequirement();
}

void PropertyInventoryCardSlot::BuildOrBuyCallback() {
    // Calling an empty std::function throws, and the callback is only set after the slot has been
    // created.
    if (onPurchaseButtonTriggered) onPurchaseButtonTriggered(entity);
}

void PropertyInventoryCardSlot::UpgradeCallback() {
    // Checks visibility again at the tap, as the card counts may have changed since the last
    // refresh. The flag is set only after the payment check, so a tap refused for lack of funds
    // can be repeated.
    if (hasAskedForUpgrade || !IsButtonVisible(CardSlotButtons::Upgrade)) return;
    if (!CanPayForUpgrade()) return DirectNotification::SendDefault(buildingInsufficientFundsKey);
    hasAskedForUpgrade = true;
    ScheduleUiInputPause::Schedule();  // until the ceremony blocks the other slots
    MessageCommunicator& bus = Bus();
    // The ceremony is queued before the request goes out, so it is already in line when the
    // upgrade is carried out.
    bus.Send(EnqueueCeremony{.ceremony = std::make_shared<CardUpgradeCeremony>(entity)});
    bus.Broadcast(UpgradeRequest{.cardEntity = entity});
}

void ColorGroupBonusSlot::Describe(Description& group) {
    using Self = ColorGroupBonusSlot;
    group.Add<&Self::layoutGroup, &Self::spacing, &Self::banner, &Self::neighbourhoodBonusIcon,
              &Self::lockIcon, &Self::propertyTally, &Self::bonusPercentageActive,
              &Self::bonusPercentageInactive>();
}

// Expects a coloured lot, because the banner colour is looked up by the colour tag.
// CreateColorGroupBonusSlots leaves out railroads and utilities for this.
void ColorGroupBonusSlot::Initialize(const GameEntity& property) {
    const UniqueId group = UniqueId::Filter(Tags::PropertyColor, property.ContentId());
    banner->SetColor(ConstsFilter::PropertyColors.at(group));

    const PropertyModule& module = property.Require<PropertyModule>();
    const int owned = module.GetNumberOfPropertiesOwnedInNeighbourhood();
    const int total = module.GetTotalPropertiesInNeighbourhood();
    propertyTally->Localize({ToText(owned), ToText(total)});

    // The bonus depends on the level of the lot passed in, which is the first of its neighbourhood
    // in the list.
    const std::string bonus =
        ToText(module.RetrieveNeighbourhoodBonus(property.Require<CardModule>().Level()), "#.##");
    bonusPercentageActive->Localize({bonus});
    bonusPercentageInactive->Localize({bonus});
    // Both texts carry the bonus but just one shows: with 2 of 3 lots owned the inactive one and
    // the lock, with 3 of 3 the active one alone.
    bonusPercentageActive->Object().SetActive(owned == total);
    bonusPercentageInactive->Object().SetActive(owned != total);
    lockIcon->SetActive(owned != total);

    SpriteLibraryInstanceExtensions::LoadSpriteLibrary(
        *neighbourhoodBonusIcon, UniqueId(SpriteLibraryConsts::NeighbourhoodBonusIcon),
        [this, group](SpriteLibraryInstance& icons) {
            neighbourhoodBonusIcon->SetSprite(icons.GetLibraryElement(group));
        });
}

void ColorGroupBonusSlot::AdjustWidth(int numCards, float cardWidth) {
    // Counts one gap per card, not just those in between: 3 cards of width 200 with a spacing of
    // 20 give 660.
    Object().GetRect()->SetWidth(static_cast<float>(numCards) * (cardWidth + spacing));
}

void PropertyInventoryScrollableMenuTab::Describe(Description& tab) {
    ScrollableMenuTab::Describe(tab);
    using Self = PropertyInventoryScrollableMenuTab;
    tab.Add<&Self::propertyInventoryCardSlotBlueprint, &Self::colorGroupBonusComponentBlueprint,
            &Self::emptyNotice>();
}

void PropertyInventoryScrollableMenuTab::CreateColorGroupBonusSlots(
    const std::vector<GameEntityPtr>& properties) {
    for (const GameEntityPtr& property : properties) {
        const PropertyModule& module = property->Require<PropertyModule>();
        const auto type = module.RetrieveNeighbourhoodType();
        // One group per neighbourhood: the first lot creates it and later ones find it in the map.
        if (type == NeighbourhoodType::Railroad || type == NeighbourhoodType::Utility ||
            colorGroupBonusSlots.contains(type))
            continue;
        const auto group =
            colorGroupBonusComponentBlueprint->Instantiate(&content->Object()).Get<ColorGroupBonusSlot>();
        group->Initialize(*property);
        // Room for the whole neighbourhood, even if fewer lots are listed. The card width comes
        // from the blueprint, as no slot has been built yet.
        group->AdjustWidth(module.GetTotalPropertiesInNeighbourhood(),
                           propertyInventoryCardSlotBlueprint->Root().Get<UiRect>()->SizeDelta().x);
        colorGroupBonusSlots[type] = group;
    }
}

// The reference returned is good until Clear, which destroys the slot.
PropertyInventoryCardSlot& PropertyInventoryScrollableMenuTab::CreateCardSlot(
    const GameEntityPtr& card, std::shared_ptr<IPlayerProxy> player,
    std::shared_ptr<const IBuffController> buffs) {
    const auto slot =
        propertyInventoryCardSlotBlueprint->Instantiate(&content->Object()).Get<PropertyInventoryCardSlot>();
    slot->Initialize(card, std::move(player), std::move(buffs));
    slot->RegisterButtonLocation(card->ContentId());
    const auto group = colorGroupBonusSlots.find(card->Require<PropertyModule>().RetrieveNeighbourhoodType());
    if (group != colorGroupBonusSlots.end()) group->second->AddCardSlot(*slot);
    propertyCardSlotList.push_back(slot);
    return *slot;
}

void PropertyInventoryScrollableMenuTab::Show() {
    ScrollableMenuTab::Show();
    Refresh();
}

void PropertyInventoryScrollableMenuTab::Refresh() {
    for (const auto& slot : propertyCardSlotList) slot->RefreshButtonsVisibility();
    emptyNotice->SetActive(propertyCardSlotList.empty());
}

void PropertyInventoryScrollableMenuTab::Clear() {
    // Destroys the groups and slots with whatever hangs beneath them, so pooled cards must be
    // taken out beforehand. Both collections have to be emptied too: a group left in the map would
    // make CreateColorGroupBonusSlots skip its colour.
    for (const auto& entry : content->Object().Children()) entry->Destroy();
    propertyCardSlotList.clear();
    colorGroupBonusSlots.clear();
}

}  // namespace Velmora
