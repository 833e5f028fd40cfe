/*
 * Fills the upgrade button of the selected building with its price and token count, and turns a
 * press into an upgrade. Initialize takes over the selection, hides the object if the card can't
 * be upgraded, and otherwise draws the price. That price is kept in shownCost, which the press is
 * later checked against. Initialize has to run before a press can do anything, since without an
 * entity IsUpgradable is false.
 */
#include "screens/selection/upgrade_bubble_panel.h"

#include "core/messaging/message_service.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "messages/cards.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "screens/selection/figure_texts.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "ui/frames/price_look.h"
#include "ui/text/buff_ui_settings.h"

namespace Velmora {

void UpgradeBubblePanel::Describe(Description& bubble) {
    using Self = UpgradeBubblePanel;
    bubble.Add<&Self::button, &Self::upgradeCostText, &Self::upgradePossibilityCountText,
               &Self::buffUiSettings>();
}

void UpgradeBubblePanel::Initialize(const BuildingSelectionViewData& selection,
                                    std::shared_ptr<const IBuffController> buffs,
                                    std::shared_ptr<IPlayerProxy> player) {
    gameEntity = selection.buildingEntity;
    selectedBuildingSceneObject = selection.buildingSceneObject;
    simulationBuilding = selection.simulationBuilding;
    buffController = std::move(buffs);
    playerProxy = std::move(player);

    // Initialize can run again for another selection, so this both shows and hides. When it hides,
    // the texts keep their former content.
    Object().SetActive(IsUpgradable());
    if (!IsUpgradable()) return;
    ShowCost();
    ShowFigure(*upgradePossibilityCountText,
               gameEntity->Require<UpgradeModule>().GetUpgradeTokenCount(gameEntity->Require<CardModule>()));
}

void UpgradeBubblePanel::ShowCost() {
    shownCost = Cost();
    upgradeCostText->Localize(
        {buffUiSettings->FormattedDiscountString(shownCost.initialCost, shownCost.finalCost)});
    // The lambda asks for the missing coins when it is called, so it goes by the wallet and
    // shownCost of that moment. Without a player the price counts as affordable.
    PriceLook::Follow(button->Object(), [this] { return !playerProxy || MissingCoins() == 0; });
}

std::uint64_t UpgradeBubblePanel::MissingCoins() const {
    // Measures against the price on the button, not a newly computed one.
    return playerProxy->WalletLocked().MissingFor({CurrencyType::SoftCurrency, shownCost.finalCost});
}

bool UpgradeBubblePanel::IsUpgradable() const {
    return gameEntity && CanBeUpgraded(*gameEntity);
}

Price UpgradeBubblePanel::Cost() const {
    return gameEntity->Require<UpgradeModule>().GetCurrencyCost(gameEntity->Require<CardModule>(),
                                                                buffController.get());
}

void UpgradeBubblePanel::TryQueueCardUpgradeCeremony() {
    if (!IsUpgradable()) return;
    // A discount may end while the button shows it. The player sees the new price before paying it.
    if (Cost().finalCost > shownCost.finalCost) return ShowCost();
    MessageCommunicator& bus = Bus();
    if (MissingCoins() > 0) {
        bus.Send(NotEnoughCurrencyPopupRequest{.currencyType = CurrencyType::SoftCurrency,
                                               .missing = MissingCoins(),
                                               .selectedBuilding = gameEntity,
                                               .selectedBuildingSceneObject = selectedBuildingSceneObject});
        return;
    }
    // Kept in the field as well as queued, so that UpgradeCeremony() can hand out the same object.
    upgradeCeremony = std::make_shared<BuildingUpgradeCeremony>(gameEntity, simulationBuilding);
    bus.Broadcast(UpgradeRequest{.cardEntity = gameEntity});
    bus.Send(EnqueueCeremony{.ceremony = upgradeCeremony});
}

}  // namespace Velmora
