/*
 * Runs the buttons of a card in a list: which one shows, what it costs and what a click does.
 * Initialize binds a card, a player and buffs, and has to come before the refresh and price
 * methods, which use the card's modules unchecked. Subclasses decide through virtual methods which
 * button is wanted and what it does; this code fills in the texts, guards clicks and announces
 * them. ForgetEntity empties the slot for reuse, and the click handlers and price checks allow for
 * a slot without a card.
 */
#include "screens/build_menu/card_slot.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "messages/locations.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/property/property_module.h"
#include "ui/frames/price_look.h"
#include "ui/text/buff_ui_settings.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CardSlot::BeforeCreated() {
    buildOrBuyButton->clicked.Add(this, [this] {
        OnButtonClicked(&CardSlot::BuildOrBuyCallback, Tags::MenuBuild, PlayerAction::CardBuildButtonPressed);
    });
    upgradeButton->clicked.Add(this, [this] {
        // When the price has gone up since it was drawn, this click only redraws it. If the button
        // shows 80 and the price is now 100, the first click shows 100 and the next one goes
        // through.
        if (!HasRaisedPrice())
            OnButtonClicked(&CardSlot::UpgradeCallback, Tags::MenuUpgrade,
                            PlayerAction::CardUpgradeButtonPressed);
    });
    // These checks outlive the card in the slot, so an empty slot counts as affordable instead of
    // reaching for modules that are null.
    PriceLook::Follow(buildOrBuyButton->Object(), [this] { return !entity || CanPayForCard(); });
    PriceLook::Follow(upgradeButton->Object(), [this] {
        // Compares against the price on display, not the current one, so that the look agrees with
        // the number beside it.
        return !entity || playerProxy->WalletLocked().MissingFor(
                              {CurrencyType::SoftCurrency, shownUpgradePrice.finalCost}) == 0;
    });
}

void CardSlot::OnButtonClicked(void (CardSlot::*act)(), Tag tag, PlayerAction action) {
    if (!entity) return;
    const UniqueId buttonId = UniqueId(entity->ContentId()).AddTag(tag);  // acting may recycle the slot
    (this->*act)();
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {buttonId});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(action);
}

void CardSlot::Initialize(GameEntityPtr card, std::shared_ptr<IPlayerProxy> player,
                          std::shared_ptr<const IBuffController> buffs) {
    entity = std::move(card);
    playerProxy = std::move(player);
    buffController = std::move(buffs);
    // The modules are borrowed from the entity and stay valid because the slot shares its
    // ownership. The card must not be null and must have all three.
    unlockabilityModule = &entity->Require<UnlockabilityModule>();
    cardModule = &entity->Require<CardModule>();
    upgradeModule = &entity->Require<UpgradeModule>();
}

void CardSlot::ForgetEntity() {
    // The module pointers must go together with the entity, since they point into it and would
    // dangle once its last owner lets go.
    UnregisterButtonLocation();
    entity = nullptr;
    playerProxy = nullptr;
    buffController = nullptr;
    unlockabilityModule = nullptr;
    cardModule = nullptr;
    upgradeModule = nullptr;
}

void CardSlot::RegisterButtonLocation(const UniqueId& cardId) {
    // A recycled slot may still be registered under its former card, so the old entries are
    // withdrawn first.
    UnregisterButtonLocation();
    RegisterLocation(cardId, Tags::MenuBuild, *buildOrBuyButton);
    RegisterLocation(cardId, Tags::MenuUpgrade, *upgradeButton);
}

void CardSlot::RegisterLocation(const UniqueId& cardId, Tag tag, Button& button) {
    // The tag goes on a copy of the id, which keeps the caller's id plain for the second button.
    // The pair is stored so that unregistering sends exactly what was registered.
    const auto& [id, object] = locations.emplace_back(UniqueId(cardId).AddTag(tag), &button.Object());
    RegisterUniqueIdLocationMessage::Send(id, object);
}

void CardSlot::UnregisterButtonLocation() {
    // The list is emptied before the messages go out, so a further call, as on destruction after
    // ForgetEntity, sends nothing.
    for (const auto& [id, object] : std::exchange(locations, {}))
        UnregisterUniqueIdLocationMessage::Send(id, object);
}

void CardSlot::ShowHighlight(bool isShown) {
    for (const auto& highlight : highlightsGo) {
        if (highlight) highlight->SetActive(isShown);
    }
}

bool CardSlot::IsUsable() const {
    return unlockabilityModule->Satisfied() && cardModule->CopiesCount() >= 1;
}

bool CardSlot::CanPayForCard() const {
    // A card that was paid for earlier costs nothing now, whatever the wallet holds.
    return cardModule->WasPaidFor() || cardModule->MeetsResourceRequirement(playerProxy->WalletLocked());
}

bool CardSlot::CanPayForUpgrade() const {
    return playerProxy->WalletLocked().MissingFor({CurrencyType::SoftCurrency, UpgradePrice().finalCost}) ==
           0;
}

Price CardSlot::UpgradePrice() const {
    return upgradeModule->GetCurrencyCost(*cardModule, buffController.get());
}

// A discount may end while the button shows it. The player sees the new price before paying it.
bool CardSlot::HasRaisedPrice() {
    // An equal or lower price lets the click pass; only a rise stops it.
    if (!entity || !IsButtonVisible(CardSlotButtons::Upgrade) ||
        UpgradePrice().finalCost <= shownUpgradePrice.finalCost)
        return false;
    UpdateUpgradeButtonUI();
    return true;
}

void CardSlot::RefreshButtonsVisibility() {
    CardSlotButtons buttons = CardSlotButtons::Nothing;
    // Building or buying wins over upgrading when both are wanted. A card that is locked or has no
    // copies gets neither button. The texts are filled before the button is shown.
    if (IsUsable() && IsButtonVisible(CardSlotButtons::BuildOrBuy)) {
        InitBuildOrBuyButton(cardModule->PurchasePrice());
        buttons = CardSlotButtons::BuildOrBuy;
    } else if (IsUsable() && IsButtonVisible(CardSlotButtons::Upgrade)) {
        UpdateUpgradeButtonUI();
        buttons = CardSlotButtons::Upgrade;
    }
    SetActiveButtons(buttons);
}

void CardSlot::SetActiveButtons(CardSlotButtons buttons) {
    buildOrBuyButton->Object().SetActive(HasEither(buttons, CardSlotButtons::BuildOrBuy));
    upgradeButton->Object().SetActive(HasEither(buttons, CardSlotButtons::Upgrade));
    upgradeButton->SetInteractable(HasEither(buttons, CardSlotButtons::Upgrade));
}

void CardSlot::InitBuildOrBuyButton(const Currency& cost) {
    const bool isFree = cost.amount == 0 || cardModule->WasPaidFor();
    if (buildButtonCurrencySymbol) {
        buildButtonCurrencySymbol->SetSprite(FindSprite(RewardKindOf(cost.type).picture));
        buildButtonCurrencySymbol->Object().SetActive(!isFree);
    }
    if (buildOrBuyCostText) {
        buildOrBuyCostText->Object().SetActive(!isFree);
        buildOrBuyCostText->Localize({std::to_string(cost.amount)});
    }
    // A card without a PropertyModule reads as build even when it is free. For a property, a price
    // of 0 or an earlier payment gives the acquire text, and otherwise the buy text.
    if (buildOrBuyText)
        buildOrBuyText->LocalizeKey(!entity->GetModule<PropertyModule>() ? buildKey
                                    : isFree                             ? acquireKey
                                                                         : buyKey);
}

void CardSlot::UpdateUpgradeButtonUI() {
    // Remembers what the player is being shown; HasRaisedPrice and the price look both measure
    // against it.
    const Price price = shownUpgradePrice = UpgradePrice();
    upgradePossibilityCountText->Localize({std::to_string(AvailableUpgradeCount())});
    upgradeCostText->Localize(
        {buffUiSettings ? buffUiSettings->FormattedDiscountString(price.initialCost, price.finalCost)
                        : std::to_string(price.finalCost)});
}

// Refreshes the texts or hides the button, but never switches it on; that is left to
// RefreshButtonsVisibility.
void CardSlot::UpdateUpgradeButtonIfVisible() {
    if (IsButtonVisible(CardSlotButtons::Upgrade))
        UpdateUpgradeButtonUI();
    else
        upgradeButton->Object().SetActive(false);
}

void CardSlot::Describe(Description& slot) {
    using Self = CardSlot;
    slot.Add<&Self::highlightsGo, &Self::cardParent, &Self::buildOrBuyButton>();
    // These three may be absent from a template, which is why InitBuildOrBuyButton tests each
    // before using it.
    slot.AddOptional<&Self::buildButtonCurrencySymbol, &Self::buildOrBuyCostText, &Self::buildOrBuyText>();
    slot.Add<&Self::upgradeButton, &Self::upgradePossibilityCountText, &Self::upgradeCostText,
             &Self::buffUiSettings, &Self::buyKey, &Self::buildKey, &Self::acquireKey>();
}

}  // namespace Velmora
