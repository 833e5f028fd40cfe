/*
 * Decides which buttons and labels the big card shows, and carries out their presses. Initialize
 * wires the presses through cooldowns, and UpdateButtonVisibility sets the buttons from the view's
 * evaluator each time the card is drawn. A press on build or upgrade asks the evaluator for the
 * status again, and ends in a request or in an error notice with a sound. The upgrade price shown
 * last is kept, so that a press which meets a higher one only refreshes the buttons.
 */
#include "screens/big_card/button_controller.h"

#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "messages/building_placement.h"
#include "messages/dialogs.h"
#include "messages/player_action.h"
#include "screens/big_card/big_card_view.h"
#include "screens/cards/game_menu_card.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/frames/price_look.h"
#include "ui/text/buff_ui_settings.h"

namespace Velmora {

void ButtonController::Describe(Description& controller) {
    using Self = ButtonController;
    controller.Add<&Self::closeMenuButton, &Self::upgradeUnavailableButton, &Self::buildButton,
                   &Self::upgradeButton, &Self::potentialUpgradesDisplay, &Self::maxLevelDisplay,
                   &Self::potentialUpgradesText, &Self::buffUiSettings, &Self::buildKey, &Self::buyKey,
                   &Self::acquireKey, &Self::insufficientCardsKey, &Self::notEnoughBuildingCardsKey,
                   &Self::notEnoughPropertyCardsKey, &Self::maxInstancesReachedKey,
                   &Self::buildingNotPlacedKey, &Self::negation>();
}

void ButtonController::Initialize(BigCardView& view) {
    bigCardView = &view;
    // Registers an action under its scene object and returns the handler for the press, which does
    // nothing while the view is closed. The handler refers to the scene object and doesn't copy
    // it, so that object must outlive the listener.
    const auto cooled = [this](const SceneObject& button, std::function<void()> action) {
        multiActionCooldown.AddAction(button, std::move(action));
        return [this, &button] {
            if (bigCardView->IsOpen()) multiActionCooldown.ExecuteIfAllowed(button);
        };
    };
    closeMenuButton->clicked.Add(
        this, cooled(closeMenuButton->Object(), [this] { bigCardView->OnCloseButtonPressed(); }));
    buildButton->AttachListener(cooled(buildButton->Object(), [this] { OnBuildClicked(); }));
    // An upgrade has a second cooldown of its own, which leads to TryUpgradeCard. The queue is
    // checked before it, so a press during a ceremony doesn't touch that cooldown.
    upgradeButton->AttachListener(cooled(upgradeButton->Object(), [this] {
        if (!bigCardView->IsQueueOccupied()) upgradeActionCooldown.ExecuteIfAllowed();
    }));
    upgradeUnavailableButton->clicked.Add(this, [this] {
        // Both counts below need the card's upgrade module. This button is shown only below the
        // highest level, and a card without the module counts as being at the highest, so it can't
        // get here. With 3 spare copies and 5 needed, the title gets "3" and "5".
        const CardEvaluator& card = bigCardView->Evaluator();
        ShowErrorNotification(
            insufficientCardsKey,
            bigCardView->IsProperty() ? notEnoughPropertyCardsKey : notEnoughBuildingCardsKey,
            {std::to_string(card.SpareCopies()), std::to_string(card.CopiesForUpgrade())});
    });
}

void ButtonController::UpdateButtonVisibility() {
    const CardEvaluator& card = bigCardView->Evaluator();
    // A card not yet built shows the build button. A built one shows the upgrade button if it has
    // enough copies, the highest-level label if it can't go further, and the unavailable button
    // otherwise.
    const bool isBuilt = card.HasBeenBuiltOrPurchased();
    const bool offersUpgrade = isBuilt && card.HasEnoughCardsToUpgrade();
    const int upgrades = card.GetNumberOfUpgradesAvailable();

    buildButton->Object().SetActive(!isBuilt);
    upgradeButton->Object().SetActive(offersUpgrade);
    upgradeUnavailableButton->Object().SetActive(isBuilt && !offersUpgrade && !card.IsMaxLevel());
    maxLevelDisplay->SetActive(isBuilt && card.IsMaxLevel());
    potentialUpgradesDisplay->SetActive(offersUpgrade || !isBuilt);
    potentialUpgradesText->Localize({std::to_string(std::max(upgrades, 0))});

    if (offersUpgrade) {
        upgradeButton->Activate();  // whatever it costs: its colour says that there are enough cards
        // Kept for TryUpgradeCard, which compares the price at the time of the press with it.
        shownUpgradePrice = card.GetUpgradeCost();
        upgradeButton->SetCostText(*buffUiSettings, shownUpgradePrice);
    } else if (!isBuilt) {
        buildButton->SetCostText(BuildKey(), *buffUiSettings, card.GetBuildCost());
        buildButton->SetCurrencySymbol(PurchasePrice().type);
        // The look gets a function and not a value. Each call asks the view's current evaluator,
        // and through it the wallet as it is then.
        PriceLook::Follow(buildButton->Object(), [this] {
            return bigCardView->Evaluator().GetBuildStatus() != CardBuildStatus::InsufficientFunds;
        });
    }
}

const std::string& ButtonController::BuildKey() const {
    if (!bigCardView->IsProperty()) return buildKey;
    // Only properties make this distinction: one priced at 500 gets buyKey and one priced at 0
    // gets acquireKey.
    return PurchasePrice().amount != 0 ? buyKey : acquireKey;
}

Currency ButtonController::PurchasePrice() const {
    return bigCardView->GetCardEntity()->Require<CardModule>().PurchasePrice();
}

void ButtonController::OnBuildClicked() {
    switch (bigCardView->Evaluator().GetBuildStatus()) {
        case CardBuildStatus::Buildable:
            // A property is bought directly. A building still has to be placed, so its card only
            // starts the placement, with the lot that the view was given.
            if (bigCardView->IsProperty())
                bigCardView->PurchaseProperty();
            else
                Bus().Broadcast(BuildingPlacementEnter{.buildingEntity = bigCardView->GetCardEntity(),
                                                       .lot = bigCardView->LotForBuilding()});
            break;
        case CardBuildStatus::InsufficientFunds:
            ShowNotEnough(PurchasePrice());
            break;
        case CardBuildStatus::MaxInstancesReached:
            ShowErrorNotification(maxInstancesReachedKey);
            break;
        // Only a purchased property reports this, and its build button is hidden at the next
        // drawing, so there is nothing to tell the player.
        case CardBuildStatus::Built:
            break;
    }
    // Sent whatever the outcome was, as it records the press and not a purchase.
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BigCardBuildButtonPressed);
}

void ButtonController::TryUpgradeCard() {
    const CardEvaluator& card = bigCardView->Evaluator();
    // IsMaxLevel guards the price lookup below: a card without an upgrade module counts as being
    // at its highest level and has no price to look up. If 100 was shown and 150 is now due, the
    // press only redraws the buttons; if 80 is due, it goes on.
    const CardUpgradeStatus status = card.GetUpgradeStatus();
    // A discount may end while the button shows it. The player sees the new price before paying it.
    if (!card.IsMaxLevel() && card.GetUpgradeCost().finalCost > shownUpgradePrice.finalCost)
        return UpdateButtonVisibility();
    if (status == CardUpgradeStatus::Upgradable) {
        // Stored before any message goes out, because the view ignores the start of a ceremony
        // while UpgradeCeremony() is null.
        upgradeCeremony = std::make_shared<CardUpgradeCeremony>(bigCardView->GetCardEntity());
        Bus().Send(EnqueueCeremony{.ceremony = upgradeCeremony});
        Bus().Broadcast(UpgradeRequest{.cardEntity = bigCardView->GetCardEntity()});
        bigCardView->CardUsed().LocatorButton().SetInteractable(false);
    } else if (status == CardUpgradeStatus::InsufficientFunds) {
        // The shown price is at least the current one here, since a higher current price has
        // already returned above.
        ShowNotEnough({CurrencyType::SoftCurrency, shownUpgradePrice.finalCost});
    } else if (status == CardUpgradeStatus::BuildingNotPlaced) {
        ShowErrorNotification(buildingNotPlacedKey);
    }
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BigCardUpgradeButtonPressed);
}

void ButtonController::ShowNotEnough(const Currency& price) {
    Bus().Send(NotEnoughCurrencyPopupRequest{.currencyType = price.type,
                                             .missing = bigCardView->Wallet().MissingFor(price),
                                             .visitedFrom = "BuildMenu"});
    AudioService::Post(negation);
}

void ButtonController::ShowErrorNotification(const std::string& titleKey, const std::string& subtextKey,
                                             const std::vector<std::string>& titleItems) {
    Bus().Send(DirectNotification{
        .requestMessage = LocalizationService::GetDynamicValue(titleKey, titleItems),
        .requestSubtext = subtextKey.empty() ? "" : LocalizationService::GetDynamicValue(subtextKey)});
    AudioService::Post(negation);
}

}  // namespace Velmora
