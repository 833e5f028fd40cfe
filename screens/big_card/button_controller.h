/*
 * Declares the controller that the view sets up once and calls again with each drawing. It reaches
 * the card, evaluator and wallet through its reference to the view, so Initialize has to run
 * before the other methods. What it keeps for itself is the shown upgrade price, the cooldowns and
 * the latest ceremony.
 */
#pragma once

#include <memory>
#include <string>

#include "messages/currency.h"
#include "screens/cards/button_formatter.h"

namespace Velmora {

class BigCardView;
class CardUpgradeCeremony;

// The buttons of the big card: which of them are there, and what a press does.
class ButtonController : public Component {
public:
    void Initialize(BigCardView& view);
    void UpdateButtonVisibility();
    void DeactivateUpgradeButton() { upgradeButton->Deactivate(); }
    void ReApplyUpgradeButtonCooldown() { upgradeActionCooldown.ReactivateCooldown(); }
    // Null until the first upgrade starts. It then keeps the latest ceremony, even after that has
    // ended.
    const std::shared_ptr<CardUpgradeCeremony>& UpgradeCeremony() const { return upgradeCeremony; }
    static void Describe(Description& controller);

private:
    const std::string& BuildKey() const;
    Currency PurchasePrice() const;
    void OnBuildClicked();
    void TryUpgradeCard();
    void ShowNotEnough(const Currency& price);
    void ShowErrorNotification(const std::string& titleKey, const std::string& subtextKey = {},
                               const std::vector<std::string>& titleItems = {});

    Ref<Button> closeMenuButton, upgradeUnavailableButton;
    Ref<ButtonFormatter> buildButton, upgradeButton;
    Ref<SceneObject> potentialUpgradesDisplay, maxLevelDisplay;
    Ref<LocalizedText> potentialUpgradesText;
    std::shared_ptr<const BuffUISettings> buffUiSettings;
    std::string buildKey, buyKey, acquireKey;
    std::string insufficientCardsKey, notEnoughBuildingCardsKey, notEnoughPropertyCardsKey,
        maxInstancesReachedKey;
    std::string buildingNotPlacedKey = "ERROR_BUILDING_NOTONPROPERTY";
    std::string negation = "Evt_Refuse";

    Ref<BigCardView> bigCardView;
    // Set whenever the upgrade button is offered, and the limit for what a press accepts.
    Price shownUpgradePrice;
    // The action holds this controller's address, so the controller must stay where it is.
    ActionCooldown upgradeActionCooldown{[this] { TryUpgradeCard(); }};
    MultiActionCooldown multiActionCooldown;
    std::shared_ptr<CardUpgradeCeremony> upgradeCeremony;
};

}  // namespace Velmora
