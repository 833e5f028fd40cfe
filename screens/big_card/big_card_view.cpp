/*
 * Draws the big card for one property or building and routes its messages. SetViewData stores the
 * card, asks for the player, the buffs, the ceremony queue and, for a property, its simulation
 * object, and draws once these have answered. Drawing makes a new evaluator, which the stat panels
 * and the button controller then read. The end of an upgrade ceremony draws the card again, so
 * that its new figures show. Closing leads back to the screen that the card was opened from.
 */
#include "screens/big_card/big_card_view.h"

#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "messages/building_selection.h"
#include "messages/city.h"
#include "messages/player.h"
#include "messages/world.h"
#include "screens/big_card/big_card_header.h"
#include "screens/big_card/button_controller.h"
#include "screens/cards/game_menu_card.h"
#include "screens/ceremonies/unlock_ceremonies.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

void BigCardView::StatEvaluatorElement::Describe(Description& element) {
    using Self = StatEvaluatorElement;
    element.Add<&Self::cardType, &Self::statEvaluator>();
}

void BigCardView::Describe(Description& view) {
    using Self = BigCardView;
    view.Add<&Self::buildMenuCard, &Self::propertyCard, &Self::bigCardHeader, &Self::descriptionText,
             &Self::statEvaluatorList, &Self::buttonController, &Self::skipUpgradeCeremonyButton>();
}

void BigCardView::SetupCommunicatorCallback() {
    On<GetWorldBuildingInstanceResponse>(
        [this](const auto& response) { bigCardHeader->SetWorldBuildingInstance(response.buildingInstance); });
    On<PurchasePropertyResponse>([this](const auto& response) {
        PropertyUnlockCeremony::SendPropertyUnlock(response.propertyEntity, false);
        Send(MainHudViewEnter{});
    });
    On<UpgradeCardCeremonyStarted>(&BigCardView::OnUpgradeStarted);
    On<UpgradeCardCeremonyEnd>(&BigCardView::OnUpgradeEnded);
}

void BigCardView::OnCreated() {
    skipUpgradeCeremonyButton->clicked.Add(this, [this] { CardUsed().SkipUpgradeCeremony(); });
    buttonController->Initialize(*this);
}

void BigCardView::SetViewData(const BigCardViewData& data) {
    // Stored first, because IsProperty and the requests below read the card from here.
    currentViewData = data;
    // Drops the building of the previous card, so the header stays hidden until a response brings
    // a new one.
    bigCardHeader->SetWorldBuildingInstance(nullptr);
    // Not waited for: a building that doesn't stand gets no answer.
    if (!IsProperty()) Send(GetWorldBuildingInstanceRequest{.buildingEntity = data.cardEntity});

    answers.Clear();
    // A building card leaves simulationProperty as it was. ApplyCardVisuals hands it on for a
    // property only.
    if (IsProperty()) {
        answers.Ask(RetrieveSimulationPropertyRequest{.propertyId = data.cardEntity->ContentId()},
                    [this](const auto& answer) { simulationProperty = answer.property; });
    }
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { playerProxy = answer.playerProxy; });
    answers.Ask(BuffControllerRequest{},
                [this](const auto& answer) { buffController = answer.buffController; });
    answers.Ask(GetCeremonyQueueRequest{},
                [this](const auto& answer) { ceremonyQueue = answer.ceremonyQueue; });
    answers.WhenAllAnswered([this] {
        Object().Get<ViewFrame>()->PlayIn();
        ApplyCardVisuals();
    });
}

void BigCardView::TransitionOut(ViewActionComplete onOutComplete) {
    answers.Clear();
    // The ceremony is null until the first upgrade is started.
    if (const auto& ceremony = buttonController->UpgradeCeremony()) ceremony->CompleteCeremony();
    BaseView::TransitionOut(std::move(onOutComplete));
}

bool BigCardView::IsProperty() const {
    return GetCardEntity()->Type() == GameEntityTypes::Property;
}

GameMenuCard& BigCardView::CardUsed() const {
    return IsProperty() ? *propertyCard : *buildMenuCard;
}

const IReadOnlyWallet& BigCardView::Wallet() const {
    return playerProxy->WalletLocked();
}

bool BigCardView::IsQueueOccupied() const {
    // A queue that hasn't been delivered yet counts as occupied, so until then both closing and
    // upgrading are refused.
    return !ceremonyQueue || ceremonyQueue->IsOccupied();
}

void BigCardView::ApplyCardVisuals() {
    const GameEntityPtr& entity = GetCardEntity();
    const InfoModule& info = entity->Require<InfoModule>();
    Object().Get<ViewFrame>()->title->LocalizeKey(info.Name());
    std::string description;
    descriptionText->Object().SetActive(
        LocalizationService::TryGetStaticValue(info.Description(), description));
    descriptionText->SetText(description);

    propertyCard->Object().SetActive(IsProperty());
    buildMenuCard->Object().SetActive(!IsProperty());
    CardUsed().Initialize(entity, CardContext::BigCard);
    // TryUpgradeCard turns this button off when an upgrade starts. The drawing after the ceremony
    // turns it on again.
    CardUsed().LocatorButton().SetInteractable(true);

    // An evaluator is bound to one entity, so each drawing makes a new one. It must be in place
    // before UpdateStats and UpdateButtonVisibility, which both read it.
    if (IsProperty())
        cardEvaluator =
            std::make_unique<PropertyCardEvaluator>(entity, playerProxy, buffController, simulationProperty);
    else
        cardEvaluator = std::make_unique<BuildingCardEvaluator>(entity, playerProxy, buffController);
    // Each card type needs a panel of its own. A panel listed under two types would end up shown
    // or hidden as its last entry says.
    for (const auto& [cardType, panel] : statEvaluatorList) {
        panel->Object().SetActive(cardType == entity->Type());
        if (cardType == entity->Type()) cardEvaluator->UpdateStats(*panel);
    }
    buttonController->UpdateButtonVisibility();
}

void BigCardView::PurchaseProperty() {
    // The result comes back as PurchasePropertyResponse, whose handler starts the unlock ceremony
    // and brings up the main HUD.
    Send(PurchasePropertyRequest{
        .cardEntity = GetCardEntity(),
        .playerProxy = playerProxy,
        .cardAmount = GetCardEntity()->Require<CardModule>().CardPurchaseRequirement()});
}

void BigCardView::OnUpgradeStarted() {
    // Without a ceremony from this card's own button controller, the start message isn't for this
    // view to act on.
    if (!IsOpen() || !buttonController->UpgradeCeremony()) return;
    CardUsed().UpgradeCardInitializeComponent();
    skipUpgradeCeremonyButton->Object().SetActive(true);
    buttonController->DeactivateUpgradeButton();
}

void BigCardView::OnUpgradeEnded() {
    // The evaluator exists only after a first drawing, and so after the answers that
    // ApplyCardVisuals needs.
    if (!IsOpen() || !cardEvaluator) return;
    skipUpgradeCeremonyButton->Object().SetActive(false);
    buttonController->ReApplyUpgradeButtonCooldown();
    ApplyCardVisuals();
}

void BigCardView::OnCloseButtonPressed() {
    // The Android back button ends up here too, so neither way out works while the queue is
    // occupied.
    if (IsQueueOccupied()) return;
    switch (currentViewData.bigCardEnterSource) {
        case BigCardEnterSource::FromSelection:
            Send(MainHudViewEnter{});
            Broadcast(BuildingSelectionExit{});
            break;
        case BigCardEnterSource::FromBuildMenu:
            if (IsProperty())
                Send(PropertyInventoryViewEnter{});
            else
                Send(BuildMenuViewEnter{});
            break;
        case BigCardEnterSource::Default:
            break;
    }
}

void BigCardView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button asks to close the app, whether or not this card is open.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    if (IsOpen()) OnCloseButtonPressed();
}

}  // namespace Velmora
