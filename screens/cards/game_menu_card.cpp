#include "screens/cards/game_menu_card.h"

#include "core/ids/consts_filter.h"
#include "messages/locations.h"
#include "screens/cards/card_ui.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

CardLockReason CardLockReason::Of(const UnlockabilityModule& unlockability) {
    CardLockReason reason;
    UniqueId goal;
    unlockability.TryGetFirstUnsatisfiedConditionDescription(reason.key);
    if (unlockability.TryGetFirstUnsatisfiedConditionGoal(goal) && goal.Is(Tags::CityLevel))
        reason.cityLevel =
            static_cast<int>(unlockability.GetTargetValue<Tags::Reach>(ConstsFilter::CityLevel));
    return reason;
}

std::vector<std::string> CardLockReason::Items() const {
    if (cityLevel < 1) return {};
    return {std::to_string(cityLevel)};
}

void GameMenuCard::OnInitialize() {
    cardUI = Object().GetBelow<CardUI>(Include::Inactive);
    ClearUniqueIdDependencies();
    cardUI->ResetCardVisualState();
    cardModule = &cardEntity->Require<CardModule>();
    infoModule = &cardEntity->Require<InfoModule>();
    unlockabilityModule = &cardEntity->Require<UnlockabilityModule>();
    SetLocation(UniqueId(cardEntity->ContentId()).AddTag(Tags::MenuCard));
}

void GameMenuCard::SetLocation(const UniqueId& id) {
    if (!locationId.IsEmpty()) UnregisterUniqueIdLocationMessage::Send(locationId, &Object());
    locationId = id;
    RegisterUniqueIdLocationMessage::Send(locationId, &Object());
}

void GameMenuCard::ClearUniqueIdDependencies() {
    if (!cardUI) return;
    cardUI->SetCardId(UniqueId::Empty);
    cardUI->SetCardVisual(UniqueId::Empty);
}

void GameMenuCard::Recycle() {
    MenuCard::Recycle();
    ClearUniqueIdDependencies();
}

void GameMenuCard::OnDeallocate() {
    MenuCard::OnDeallocate();
    SetLocation(UniqueId::Empty);
    if (cardUI) cardUI->RemoveOnClickListeners();
    cardModule = nullptr;
    unlockabilityModule = nullptr;
    infoModule = nullptr;
}

void GameMenuCard::AfterDestroyed() {
    SetLocation(UniqueId::Empty);
    CommunicatorCleanUp();
}

void GameMenuCard::CardSelectedEvent(std::function<void(const GameEntityPtr&)> cardSelected) {
    AddOnClickCallback([this, cardSelected = std::move(cardSelected)](const GameEntityPtr& entity) {
        if (cardSelected) cardSelected(entity);
        if (cardEntity) OnCardClicked();
    });
}

Button& GameMenuCard::LocatorButton() const {
    return cardUI->LocatorButton();
}

void GameMenuCard::ShowNewBanner() {
    cardUI->ShowNewBanner();
}

void GameMenuCard::HideNewBanner() {
    cardUI->HideNewBanner();
}

bool GameMenuCard::CanShowNewBanner() const {
    return cardModule->IsNew() && !cardModule->HasBeenInteractedWith() &&
           cardUI->VisualState() != CardVisualState::UpgradeToken;
}

void GameMenuCard::RefreshCardVisualState() {
    const CardVisualState state = ChooseCardVisualState();
    // A token arranges the figures in its own way, so they are arranged anew on the way there and back.
    if (state != cardUI->VisualState()) cardUI->SetCardId(UniqueId::Empty);
    cardUI->SetVisualState(state);
    cardUI->UpdateSaturation();
}

CardVisualState GameMenuCard::ChooseCardVisualState() {
    using enum CardVisualState;
    switch (GetCardContext()) {
        case CardContext::Inventory:
        case CardContext::CityLevelReward:
            return EvaluateUnlockVisualState(Purchased);
        case CardContext::AuctionHouseDefault:
            return cardModule->Purchased() || cardModule->CopiesCount() >= 1 ? UpgradeToken : Purchased;
        case CardContext::Shop: {
            const auto* upgrade = cardEntity->GetModule<UpgradeModule>();
            return upgrade && upgrade->HasEnoughCardsToUpgrade(*cardModule, 1) ? UpgradeToken : Purchased;
        }
        default:
            return Purchased;
    }
}

CardVisualState GameMenuCard::EvaluateUnlockVisualState(CardVisualState proposed) {
    if (unlockabilityModule->Satisfied()) return proposed;
    const CardLockReason reason = CardLockReason::Of(*unlockabilityModule);
    cardUI->SetLockedCardDescriptionText(reason.key, reason.cityLevel);
    return CardVisualState::Locked;
}

CardVisualState GameMenuCard::EvaluateUpgradeToken(CardVisualState proposed) const {
    return cardModule->Purchased() && cardModule->CopiesCount() >= 2 ? CardVisualState::UpgradeToken
                                                                     : proposed;
}

void GameMenuCard::LoadCardName() {
    cardUI->SetCardNameText(infoModule->Name());
}

void GameMenuCard::LoadCardLevel() {
    cardUI->SetCurrentLevel(cardModule->Level());
}

}  // namespace Velmora
