/*
 * Carries a card through its life: Init ties it to a pool, Initialize gives it an entity and a
 * context and draws it, Recycle hands it back, and OnDeallocate strips it for its next use.
 * Subclasses supply OnInitialize and ConfigureCard. Click actions share the list of the card's
 * button, which OnDeallocate empties.
 */
#include "screens/cards/menu_card.h"

#include "engine/base/format.h"
#include "screens/cards/upgrade_ceremony_card_manager.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void MenuCard::Initialize(std::shared_ptr<GameEntity> entity, CardContext context) {
    // The id is read from entity before the move below leaves it null.
    Object().SetName(Format("{0}.{1}", TypeNameOf(*this), entity->ContentId().RawValue()));
    cardEntity = std::move(entity);
    cardContext = context;
    // OnInitialize may already use the entity and the context, so both are set before it, and
    // drawing comes last.
    OnInitialize();
    ConfigureCard();
}

void MenuCard::ChangeContext(CardContext context) {
    cardContext = context;
    ConfigureCard();
}

void MenuCard::ResetAnchor() {
    UiRect& rect = *Object().GetRect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetAnchoredPosition({0, 0});
}

void MenuCard::Recycle() {
    Deactivate();
    if (owner) owner->Recycle(*this);
}

void MenuCard::AddOnClickCallback(std::function<void()> action) {
    // An empty function is dropped here, as calling one would throw at the first click.
    if (action) CardButton().clicked.Add(this, std::move(action));
}

void MenuCard::AddOnClickCallback(std::function<void(MenuCard&)> action) {
    if (action) CardButton().clicked.Add(this, [this, action] { action(*this); });
}

void MenuCard::AddOnClickCallback(std::function<void(const GameEntityPtr&)> action) {
    // A copy: the action may recycle the card.
    if (action) CardButton().clicked.Add(this, [this, action] { action(GameEntityPtr(cardEntity)); });
}

Ref<UpgradeCeremonyCardManager> MenuCard::UpgradeManager() const {
    return Object().Get<UpgradeCeremonyCardManager>();
}

void MenuCard::UpgradeCardInitializeComponent() {
    if (const auto manager = UpgradeManager()) manager->InitializeCommunicationComponent();
}

void MenuCard::SkipUpgradeCeremony() {
    if (const auto manager = UpgradeManager()) manager->SkipCeremony();
}

void MenuCard::Init(AbstractPool& pool) {
    owner = &pool;
    if (pool.InitInstanceDisabled()) Deactivate();
}

void MenuCard::OnDeallocate() {
    Object().SetName(Format("{0}Unallocated", TypeNameOf(*this)));
    if (const auto button = Object().Get<Button>()) button->clicked.Clear();
    if (const auto manager = UpgradeManager()) manager->OnDeallocate();
    cardEntity = nullptr;
}

}  // namespace Velmora
