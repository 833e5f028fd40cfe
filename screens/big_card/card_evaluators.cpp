/*
 * Works out whether a card can be built or upgraded, what that costs, and its figures now and one
 * level up. The base class reads copies, level and prices from the card's modules, while the
 * building and property versions add their own rules for ownership and status. UpdateStats pushes
 * the figures into a panel, each with its gain where the figure depends on the level. The panel
 * skips the figures that it has no row for.
 */
#include "screens/big_card/card_evaluators.h"

#include "messages/currency.h"
#include "messages/player.h"
#include "simulation/city/simulation_neighbourhood.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/needs/need_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

// Members are set up in the order of their declaration, with cardEntity first. The modules are
// therefore read from the member, as the parameter has been moved from by then.
CardEvaluator::CardEvaluator(GameEntityPtr card, std::shared_ptr<IPlayerProxy> player,
                             std::shared_ptr<const IBuffController> buffs)
    : cardEntity(std::move(card)),
      playerProxy(std::move(player)),
      buffController(std::move(buffs)),
      cardModule(cardEntity->Require<CardModule>()),
      upgradeModule(cardEntity->GetModule<UpgradeModule>()) {}

std::uint64_t CardEvaluator::Coins() const {
    return playerProxy->WalletLocked().GetCurrencyAmount(CurrencyType::SoftCurrency);
}

bool CardEvaluator::IsMaxLevel() const {
    // Counting a card without an upgrade module as finished keeps callers away from the methods
    // that use the module without a check.
    return !upgradeModule || upgradeModule->IsMaxLevel(cardModule, cardModule.Level());
}

bool CardEvaluator::HasEnoughCardsToUpgrade() const {
    return upgradeModule && upgradeModule->HasEnoughCardsToUpgrade(cardModule);
}

int CardEvaluator::GetNumberOfUpgradesAvailable() const {
    // This may be asked of a card without an upgrade module, whereas SpareCopies needs one.
    return upgradeModule ? SpareCopies() : 0;
}

int CardEvaluator::SpareCopies() const {
    // With 12 copies and a minimal count of 1, 11 are spare. Holding fewer than the minimum gives
    // 0 and not a negative count.
    return std::max(cardModule.CopiesCount() - upgradeModule->MinimalUpgradeCount(), 0);
}

int CardEvaluator::CopiesForUpgrade() const {
    return static_cast<int>(upgradeModule->GetCardCost(cardModule));
}

Price CardEvaluator::GetUpgradeCost() const {
    // Needs the upgrade module, so callers first ask IsMaxLevel or HasEnoughCardsToUpgrade.
    return upgradeModule->GetCurrencyCost(cardModule, buffController.get());
}

Price CardEvaluator::GetBuildCost() const {
    // A card that has been paid for gets an empty price. Otherwise no buff is asked for, and both
    // amounts are the same: 500 gives {500, 500}.
    if (cardModule.WasPaidFor()) return {};
    const std::uint64_t cost = cardModule.PurchasePrice().amount;
    return {cost, cost};
}

// --- buildings ---

bool BuildingCardEvaluator::HasBeenBuiltOrPurchased() const {
    // As long as one more instance may be built, the card offers building and not upgrading, even
    // if some already stand.
    return !cardEntity->Require<BuildingModule>().CanBuildMoreInstances();
}

CardBuildStatus BuildingCardEvaluator::GetBuildStatus() const {
    // The limit comes before the money, so a player short of both hears about the limit.
    if (HasBeenBuiltOrPurchased()) return CardBuildStatus::MaxInstancesReached;
    const bool canPay =
        cardModule.WasPaidFor() || cardModule.MeetsResourceRequirement(playerProxy->WalletLocked());
    return canPay ? CardBuildStatus::Buildable : CardBuildStatus::InsufficientFunds;
}

CardUpgradeStatus BuildingCardEvaluator::GetUpgradeStatus() const {
    if (!upgradeModule) return CardUpgradeStatus::UpgradeNotAvailable;
    return upgradeModule->GetBuildingCardUpgradeStatus(
        cardModule, Coins(), cardEntity->Require<BuildingModule>().BuildingInstanceCount(),
        buffController.get());
}

void BuildingCardEvaluator::UpdateStats(StatEvaluator& panel) const {
    const int level = cardModule.Level();
    const BuildingModule& building = cardEntity->Require<BuildingModule>();
    // This module takes the distance from the current level, while the other lookups here take the
    // level itself. At level 4 the current wealth is GetWealth(0) and the next one GetWealth(1).
    const auto wealth = [&](int at) { return building.GetWealth(at - level); };
    const auto population = [&](int at) { return building.GetBasePopulation(at); };
    panel.SetWealth(wealth(level), Gain(level, wealth));
    panel.SetPopulation(population(level), Gain(level, population));

    const Vector2Int size = cardEntity->Require<FootprintModule>().GetFootprintSize();
    panel.SetFootprint(size.x, size.y);

    // The panel may still show needs from an earlier drawing, and this card may have fewer.
    panel.HideAllNeeds();
    // Counts on across the modules: with two needs in the first and one in the second, they take
    // rows 0, 1 and 2.
    std::size_t row = 0;
    for (const INeedDependent* module : cardEntity->GetAllModulesFromAny<INeedDependent>()) {
        for (const NeedDependency& need : module->GetNeedDependencies())
            panel.ShowNeedStat(need, row++, level,
                               Gain(level, [&](int at) { return ValueForLevel(*need.data, at); }));
    }

    if (const auto* profit = cardEntity->GetModule<ResidentialProfitModule>()) {
        const auto least = [&](int at) { return profit->GetMinProductionForLevel(at); };
        const auto most = [&](int at) { return profit->GetMaxProductionForLevel(at); };
        panel.SetRentPerHour(least(level), Gain(level, least));
        panel.SetMaxRent(most(level), Gain(level, most));
    }
    if (const auto* decoration = cardEntity->GetModule<ProductionBoostModule>()) {
        const auto boost = [&](int at) { return ValueForLevel(decoration->Data(), at); };
        const StatGain gain = Gain(level, boost);
        // A gain of zero or less is shown as no gain. An empty gain compares as not greater than 0
        // and stays empty.
        panel.SetProductionBoost(boost(level), gain > 0 ? gain : StatGain());
    }
}

// --- properties ---

PropertyCardEvaluator::PropertyCardEvaluator(GameEntityPtr card, std::shared_ptr<IPlayerProxy> player,
                                             std::shared_ptr<const IBuffController> buffs,
                                             Ref<SimulationProperty> property)
    : CardEvaluator(std::move(card), std::move(player), std::move(buffs)), simulationProperty(property) {}

bool PropertyCardEvaluator::HasBeenBuiltOrPurchased() const {
    return cardModule.Purchased();
}

CardBuildStatus PropertyCardEvaluator::GetBuildStatus() const {
    if (cardModule.Purchased()) return CardBuildStatus::Built;
    return cardModule.MeetsResourceRequirement(playerProxy->WalletLocked())
               ? CardBuildStatus::Buildable
               : CardBuildStatus::InsufficientFunds;
}

CardUpgradeStatus PropertyCardEvaluator::GetUpgradeStatus() const {
    if (!upgradeModule) return CardUpgradeStatus::UpgradeNotAvailable;
    return upgradeModule->GetPropertyCardUpgradeStatus(cardModule, Coins(), cardModule.Purchased(),
                                                       buffController.get());
}

void PropertyCardEvaluator::UpdateStats(StatEvaluator& panel) const {
    const int level = cardModule.Level();
    const PropertyModule& property = cardEntity->Require<PropertyModule>();
    // Unlike the building module, this one takes the level itself.
    const auto wealth = [&](int at) { return property.GetWealth(at); };
    const auto capacity = [&](int at) { return property.GetRentCapacity(at); };
    panel.SetWealth(wealth(level), Gain(level, wealth));
    panel.SetRentCapacity(capacity(level), Gain(level, capacity));
    panel.SetBuildableArea(property.RetrieveSize());

    // The bonus follows the weakest property of a fully owned neighbourhood: levels 3, 5 and 2
    // give the bonus for level 2. Without a neighbourhood, or with a part of it not owned, the
    // lock is shown.
    if (const auto group = simulationProperty->Neighbourhood(); group && group->IsFullyOwned())
        panel.SetNeighborhoodBonusStat(
            property.RetrieveNeighbourhoodBonus(static_cast<int>(group->GetLowestPropertylevel())));
    else
        panel.SetNeighborhoodBonusIconLock();
}

}  // namespace Velmora
