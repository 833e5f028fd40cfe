#include "screens/cards/game_menu_card.h"

#include "core/ids/consts_filter.h"
#include "messages/locations.h"
#include "screens/cards/card_ui.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"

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
    cardUI->Clear();
    SetLocation(UniqueId(cardEntity->ContentId()).AddTag(Tags::MenuCard));
}

void GameMenuCard::ConfigureCard() {
    cardUI->Show(ChooseLook());
}

CardLook GameMenuCard::ChooseLook() const {
    return LookOf(*cardEntity, GetCardContext());
}

void GameMenuCard::SetLocation(const UniqueId& id) {
    if (!locationId.IsEmpty()) UnregisterUniqueIdLocationMessage::Send(locationId, &Object());
    locationId = id;
    RegisterUniqueIdLocationMessage::Send(locationId, &Object());
}

void GameMenuCard::Recycle() {
    MenuCard::Recycle();
    if (cardUI) cardUI->Clear();
}

void GameMenuCard::OnDeallocate() {
    MenuCard::OnDeallocate();
    SetLocation(UniqueId::Empty);
    if (cardUI) cardUI->RemoveOnClickListeners();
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

}  // namespace Velmora
