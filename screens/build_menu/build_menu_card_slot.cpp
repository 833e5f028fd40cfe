/*
 * Links one building entity to the pooled card that stands for it in the build menu, and turns
 * taps on its buttons into game messages. The slot outlives its card: Initialize binds the entity,
 * and ShowBuildMenuCard and HideBuildMenuCard then borrow and return a card as often as the strip
 * needs. Methods that touch the card therefore have to cope with there being none. Build and
 * upgrade taps check the price first, and block input only once the action really goes ahead.
 */
#include "screens/build_menu/build_menu_card_slot.h"

#include "core/messaging/message_service.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/scroll_view.h"
#include "messages/building_placement.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "screens/build_menu/card_drag.h"
#include "screens/cards/card_pools.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"

namespace Velmora {

void BuildMenuCardSlot::Initialize(GameEntityPtr card, const CardSlotContext& slotContext,
                                   ScrollView& strip) {
    // The card is moved from here on, so the lines below read the entity that the base class
    // keeps.
    CardSlot::Initialize(std::move(card), slotContext.playerProxy, slotContext.buffController);
    context = slotContext;
    scrollView = &strip;
    // The slot comes from a pool, and the flag would otherwise carry the banner of the previous
    // building over to this one.
    displayNewBannerOnCard = false;
    Object().SetName(entity->ContentId().RawValue());
    RegisterButtonLocation(entity->ContentId());
    HideAllButtons();
}

// The card goes back to its own pool before the slot goes back to its own. A slot that no pool has
// claimed is merely switched off.
void BuildMenuCardSlot::Recycle() {
    HideBuildMenuCard();
    Object().SetActive(false);
    if (owner) owner->Recycle(*this);
}

void BuildMenuCardSlot::Init(AbstractPool& pool) {
    owner = &pool;
    if (pool.InitInstanceDisabled()) Object().SetActive(false);
}

// The context holds shared pointers and callbacks into the menu. Clearing it keeps an idle slot
// from holding on to them.
void BuildMenuCardSlot::OnDeallocate() {
    ForgetEntity();
    context = {};
    Object().SetName("Slot");
}

// Expects Initialize to have run, since the entity and the context are read here. When the pool
// gives no card, the slot stays without one and IsShowingCardVisuals remains false.
void BuildMenuCardSlot::ShowBuildMenuCard() {
    buildMenuCard = BuildMenuCardPool::Acquire();
    if (!buildMenuCard) return;
    SceneObject& card = buildMenuCard->Object();
    card.SetParent(&CardParent().Object(), false);
    buildMenuCard->ResetAnchor();
    buildMenuCard->Activate();
    buildMenuCard->Initialize(entity, CardContext::Inventory);
    buildMenuCard->CardSelectedEvent(context.onClickEvent);
    card.SetName("Card " + entity->ContentId().RawValue());
    RefreshButtonsVisibility();
    card.Get<CardDragHandler>()->Initialize(context.buildMenuDragController, scrollView);
    ApplyNewBanner();
}

void BuildMenuCardSlot::HideBuildMenuCard() {
    // The member is emptied before the card is given back, so nothing called meanwhile finds a
    // card that is on its way out, and a second call does nothing.
    const Ref<BuildMenuCard> card = std::exchange(buildMenuCard, nullptr);
    if (!card) return;
    // The drag handler sits on the card and was given this strip. It has to let go before another
    // slot gets the same card.
    card->Object().Get<CardDragHandler>()->Release();
    card->Recycle();
}

void BuildMenuCardSlot::Refresh() {
    if (!buildMenuCard) return;
    buildMenuCard->ConfigureCard();
    ApplyNewBanner();
}

void BuildMenuCardSlot::ApplyNewBanner() {
    // The flag can only be raised here. If a card is new at the first call and an upgrade then
    // marks it as not new, the right side turns false but the flag stays true, until Initialize
    // clears it.
    displayNewBannerOnCard |= cardModule->IsNew() && !cardModule->HasBeenInteractedWith();
    if (displayNewBannerOnCard)
        buildMenuCard->ShowNewBanner();
    else
        buildMenuCard->HideNewBanner();
}

void BuildMenuCardSlot::SwapRentForNeed() {
    if (buildMenuCard) buildMenuCard->SwapResidentialWealthForNeed();
}

void BuildMenuCardSlot::SwapNeedForRent() {
    if (buildMenuCard) buildMenuCard->SwapResidentialNeedForWealth();
}

void BuildMenuCardSlot::ShowRentPerHour() {
    if (buildMenuCard) buildMenuCard->ShowResidentialRent();
}

bool BuildMenuCardSlot::IsDragged() const {
    return buildMenuCard && buildMenuCard->Object().Get<CardDragHandler>()->IsCurrent();
}

bool BuildMenuCardSlot::ContainCard(const UniqueId& id) const {
    return buildMenuCard && entity->ContentId() == id;
}

bool BuildMenuCardSlot::ContainNewCard() const {
    return cardModule->IsNew();
}

int BuildMenuCardSlot::AvailableUpgradeCount() const {
    return upgradeModule->GetUpgradeTokenCount(*cardModule);
}

bool BuildMenuCardSlot::IsButtonVisible(CardSlotButtons button) const {
    // The build flag is tested first, so a value that holds both flags is answered by the building
    // limit alone.
    if (HasEither(button, CardSlotButtons::BuildOrBuy))
        return entity->Require<BuildingModule>().CanBuildMoreInstances();
    return HasEither(button, CardSlotButtons::Upgrade) && upgradeModule->HasEnoughCardsToUpgrade(*cardModule);
}

// A card that has no button below it takes that place, too.
void BuildMenuCardSlot::SetActiveButtons(CardSlotButtons buttons) {
    CardSlot::SetActiveButtons(buttons);
    const bool isAlone = buttons == CardSlotButtons::Nothing;
    CardParent().SetAnchoredPosition({0, isAlone ? -44 : -18});
    CardParent().GetTransform().SetLocalScale(Vector3(isAlone ? 1.08f : 1));
}

void BuildMenuCardSlot::TryBroadcastBuildingPlacementEnterMessage() {
    // This has to come before the blocker: on this path no placement starts, so nothing would call
    // back to lift it.
    if (!CanPayForCard()) return SendInsufficientFundsMessage(cardModule->PurchasePrice());
    CeremonyInputBlockerProxy::ActivateBlocker();
    BuildingPlacementEnter enter{.buildingEntity = entity,
                                 .enterBuildingPlacementSource = BuildUxViewSource::BuildMenu,
                                 .lot = context.lotFor(*entity)};
    // Placement runs on after this method has returned, so the blocker is lifted by the callback
    // when that process finishes.
    enter.onProcessFinishedCallback = &CeremonyInputBlockerProxy::DeactivateBlockerIfNoActiveCeremony;
    Bus().Broadcast(std::move(enter));
}

void BuildMenuCardSlot::TryBroadcastUpgradeRequestMessage() {
    // The button may have been drawn before the number of copies changed, so the condition is
    // tested again at the tap.
    if (!IsButtonVisible(CardSlotButtons::Upgrade)) return;
    if (!CanPayForUpgrade())
        return SendInsufficientFundsMessage({CurrencyType::SoftCurrency, UpgradePrice().finalCost});
    CeremonyInputBlockerProxy::ActivateBlocker();
    // Keeps a second tap from asking for the same upgrade while the first is being dealt with.
    upgradeButton->SetInteractable(false);
    cardModule->SetNotNew();
    AudioService::Post(upgradeSequenceStarted);
    // Copies: the menu may recycle this slot.
    if (const CardAction upgrade = context.onUpgradeEvent) upgrade(GameEntityPtr(entity));
}

void BuildMenuCardSlot::SendInsufficientFundsMessage(const Currency& price) {
    Bus().Send(NotEnoughCurrencyPopupRequest{.currencyType = price.type,
                                             .missing = playerProxy->WalletLocked().MissingFor(price),
                                             .visitedFrom = "BuildMenu"});
}

void BuildMenuCardSlot::Describe(Description& slot) {
    CardSlot::Describe(slot);
    slot.Add<&BuildMenuCardSlot::upgradeSequenceStarted>();
}

}  // namespace Velmora
