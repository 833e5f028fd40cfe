/*
 * Links a card's entity to its drawing. Each redraw asks ChooseLook for a look made afresh from
 * the entity and the context, so no earlier look is kept here. The card also registers its place
 * under the entity's id and has to take that back when it is reused, returned or destroyed.
 */
#include "screens/cards/game_menu_card.h"

#include "messages/locations.h"
#include "screens/cards/card_ui.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void GameMenuCard::OnInitialize() {
    // Looked up first, since clearing and drawing both need it; the face may be switched off at
    // this time.
    cardUI = Object().GetBelow<CardUI>(Include::Inactive);
    ClearUniqueIdDependencies();
    SetLocation(UniqueId(cardEntity->ContentId()).AddTag(Tags::MenuCard));
}

void GameMenuCard::ConfigureCard() {
    cardUI->Show(ChooseLook());
}

CardVisualState GameMenuCard::ChooseCardVisualState() const {
    return ChooseLook().state;
}

void GameMenuCard::RefreshCardVisualState() {
    cardUI->SetVisualState(ChooseCardVisualState());
}

void GameMenuCard::LoadCardName() {
    cardUI->SetCardNameText(ChooseLook().nameKey);
}

void GameMenuCard::LoadCardLevel() {
    cardUI->SetCurrentLevel(ChooseLook().level);
}

bool GameMenuCard::CanShowNewBanner() const {
    return ChooseLook().isNew;
}

bool GameMenuCard::ManageNewBannerDisplay() {
    const bool isNew = CanShowNewBanner();
    isNew ? ShowNewBanner() : HideNewBanner();
    return isNew;
}

void GameMenuCard::ClearUniqueIdDependencies() {
    if (cardUI) cardUI->Clear();
}

CardLook GameMenuCard::ChooseLook() const {
    return LookOf(*cardEntity, GetCardContext());
}

void GameMenuCard::SetLocation(const UniqueId& id) {
    // The former id goes first, or the card would still be found under it after its entity has
    // changed.
    if (!locationId.IsEmpty()) UnregisterUniqueIdLocationMessage::Send(locationId, &Object());
    locationId = id;
    RegisterUniqueIdLocationMessage::Send(locationId, &Object());
}

void GameMenuCard::Recycle() {
    MenuCard::Recycle();
    ClearUniqueIdDependencies();
}

void GameMenuCard::OnDeallocate() {
    MenuCard::OnDeallocate();
    SetLocation(UniqueId::Empty);
    // MenuCard clears only the card's own button, so the locator's listeners go here. A card
    // returned before its first Initialize has no cardUI.
    if (cardUI) cardUI->RemoveOnClickListeners();
}

void GameMenuCard::AfterDestroyed() {
    SetLocation(UniqueId::Empty);
    WithCommunicator::AfterDestroyed();
}

void GameMenuCard::CardSelectedEvent(std::function<void(const GameEntityPtr&)> cardSelected) {
    AddOnClickCallback([this, cardSelected = std::move(cardSelected)](const GameEntityPtr& entity) {
        if (cardSelected) cardSelected(entity);
        // cardSelected may have sent the card back, and OnDeallocate then leaves cardEntity null.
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
