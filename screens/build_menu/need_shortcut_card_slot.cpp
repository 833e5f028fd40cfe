/*
 * Offers one button for a card, to upgrade, to build or buy, or to move, and turns a press on it
 * into messages or a callback. RefreshButtonsVisibility lets PrepareButton choose and label the
 * button from where the building stands and whether the selected property has room for it. The
 * city and the property have to be set before a refresh for those two to count. Presses on the
 * three buttons go through AcceptPress and so share one cooldown.
 */
#include "screens/build_menu/need_shortcut_card_slot.h"

#include "core/messaging/message_service.h"
#include "engine/ui/field_kinds.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/need_shortcut.h"
#include "messages/player.h"
#include "screens/build_menu/card_sorting.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "ui/text/localized_text.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

void NeedShortcutCardSlot::OnCreated() {
    moveButton->clicked.Add(this, &NeedShortcutCardSlot::MoveButtonClicked);
}

// The earlier registration goes first, so that a slot that gets another card isn't still found
// under the id of the old one.
void NeedShortcutCardSlot::RegisterButtonLocation(const UniqueId& cardId) {
    UnregisterButtonLocation();
    RegisterLocation(cardId, Tags::MenuBuild, *buildOrBuyButton);
    RegisterLocation(cardId, Tags::MenuMove, *moveButton);
}

void NeedShortcutCardSlot::RefreshButtonsVisibility() {
    SetActiveButtons(IsUsable() ? PrepareButton() : CardSlotButtons::Nothing);
}

// The order of the checks decides. What stands on the selected property can only be upgraded
// there, so it ends in that branch even if no upgrade is possible. Of the rest, a lack of room
// comes before buying, and buying before moving.
CardSlotButtons NeedShortcutCardSlot::PrepareButton() {
    if (worldCity && CardSorting::StandsOn(*worldCity, *entity, selectedBuildingProperty)) {
        if (!IsButtonVisible(CardSlotButtons::Upgrade)) return CardSlotButtons::Nothing;
        UpdateUpgradeButtonUI();
        return CardSlotButtons::Upgrade;
    }
    if (selectedBuildingProperty && !HasRoomFor(*selectedBuildingProperty, *entity)) {
        moveButtonLabel->LocalizeKey("BUILDMENU_MAKE_ROOM");
        return CardSlotButtons::Move;
    }
    if (IsButtonVisible(CardSlotButtons::BuildOrBuy)) {
        InitBuildOrBuyButton(cardModule->PurchasePrice());
        return CardSlotButtons::BuildOrBuy;
    }
    const auto building = worldCity ? worldCity->TryGetBuilding(*entity) : nullptr;
    if (building && building->Property()) {
        const std::string& lotName = building->Property()->Entity()->Require<InfoModule>().Name();
        moveButtonLabel->LocalizeKeyWithParameters("BUILDMENU_MOVE_FROM",
                                                   {LocalizationService::GetDynamicValue(lotName)});
    }
    return CardSlotButtons::Move;
}

// Move passes here without asking the base class, since PrepareButton has ruled out the other
// cases before it returns that.
bool NeedShortcutCardSlot::IsButtonVisible(CardSlotButtons button) const {
    return button == CardSlotButtons::Move || BuildMenuCardSlot::IsButtonVisible(button);
}

void NeedShortcutCardSlot::SetActiveButtons(CardSlotButtons buttons) {
    BuildMenuCardSlot::SetActiveButtons(buttons);
    moveButton->Object().SetActive(HasEither(buttons, CardSlotButtons::Move));
}

// A press that is accepted uses up the cooldown, so this has to be the last condition before the
// action. Asked earlier, a press that leads to nothing would block the next one.
bool NeedShortcutCardSlot::AcceptPress() {
    if (!buttonClickedCooldown.IsActionAllowed()) return false;
    buttonClickedCooldown.ReactivateCooldown();
    ScheduleUiInputPause::Schedule();
    return true;
}

void NeedShortcutCardSlot::MoveButtonClicked() {
    // The local copy keeps the callback alive while it runs, even if SetMoveButtonCallback
    // replaces the field meanwhile.
    if (const CardAction move = onMoveButtonClicked; entity && move && AcceptPress())
        move(GameEntityPtr(entity));
}

void NeedShortcutCardSlot::TryBroadcastBuildingPlacementEnterMessage() {
    // The price is checked after the press is accepted, so a quick second press can't ask for a
    // second popup either.
    if (!AcceptPress()) return;
    if (!CanPayForCard()) return SendInsufficientFundsMessage(cardModule->PurchasePrice());
    MessageCommunicator& communicator = Bus();
    communicator.Broadcast(NeedShortcutViewSwitchOut{});
    communicator.Broadcast(BuildingPlacementEnter{.buildingEntity = entity,
                                                  .enterBuildingPlacementSource = BuildUxViewSource::Shortcut,
                                                  .lot = selectedBuildingProperty});
}

void NeedShortcutCardSlot::TryBroadcastUpgradeRequestMessage() {
    // Whether an upgrade is possible is asked again here, because it may have changed since the
    // button was last refreshed.
    if (!IsButtonVisible(CardSlotButtons::Upgrade) || !AcceptPress()) return;
    if (!CanPayForUpgrade())
        return SendInsufficientFundsMessage({CurrencyType::SoftCurrency, UpgradePrice().finalCost});
    MessageCommunicator& communicator = Bus();
    communicator.Send(EnqueueCeremony{.ceremony = std::make_shared<CardUpgradeCeremony>(entity)});
    communicator.Broadcast(UpgradeRequest{.cardEntity = entity});
}

void NeedShortcutCardSlot::SendInsufficientFundsMessage(const Currency& price) {
    // The popup gets the missing amount, not the price. Its callback captures nothing of the slot,
    // so it can still run when the slot already shows another card or is gone.
    Bus().Send(NotEnoughCurrencyPopupRequest{.currencyType = price.type,
                                             .missing = playerProxy->WalletLocked().MissingFor(price),
                                             .visitedFrom = "NeedShortcutMenu",
                                             .onPopupActionExecuted = [](bool accepted) {
                                                 if (accepted) Bus().Broadcast(BuildingSelectionExit{});
                                             }});
}

void NeedShortcutCardSlot::Describe(Description& slot) {
    using Self = NeedShortcutCardSlot;
    BuildMenuCardSlot::Describe(slot);
    slot.Add<&Self::moveButton, &Self::moveButtonLabel>();
}

}  // namespace Velmora
