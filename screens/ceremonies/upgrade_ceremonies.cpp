/*
 * Collects what an upgrade ceremony shows, and ends a ceremony that nobody plays. The constructors
 * copy level, copies and costs before the upgrade is applied, while the per-level getters ask the
 * card's modules later with the level remembered here. Optional results are empty when the card
 * lacks the module in question. UpgradeCeremony counts the time until TakeOver is called and gives
 * up after LongestWait.
 */
#include "screens/ceremonies/upgrade_ceremonies.h"

#include "engine/app/application.h"
#include "simulation/city/simulation_building.h"
#include "simulation/city/simulation_need.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

// The members depend on their declaration order: the entity first, then the module taken from it,
// then the id and level read from that module. The level is a copy, because cardModule will show
// the new one after the upgrade.
UpgradeCeremonyData::UpgradeCeremonyData(std::shared_ptr<GameEntity> card)
    : entity(std::move(card)),
      cardModule(entity->Require<CardModule>()),
      cardUniqueId(cardModule.GetUniqueId()),
      levelPreUpgrade(cardModule.Level()) {
    // Below level 2 nothing is subtracted. With figures of 25 and 10 the value is 15 from level 2
    // on, but 25 at level 1.
    if (const auto* building = entity->GetModule<BuildingModule>())
        wealthValue = building->GetWealth(0) - (levelPreUpgrade >= 2 ? building->GetWealth(-1) : 0);
    for (const INeedDependent* module : entity->GetAllModulesFromAny<INeedDependent>())
        std::ranges::copy(module->GetNeedDependencies(), std::back_inserter(needDependencies));
}

std::optional<int> UpgradeCeremonyData::DecorationBonusAt(int level) const {
    const auto* boost = entity->GetModule<ProductionBoostModule>();
    return boost ? std::optional(ValueForLevel(boost->Data(), level)) : std::nullopt;
}

CardUpgradeCeremonyData::CardUpgradeCeremonyData(std::shared_ptr<GameEntity> card)
    : UpgradeCeremonyData(std::move(card)) {
    const InfoModule& info = entity->Require<InfoModule>();
    cardName = info.Name();
    cardTier = info.Tier();
    unlockabilityModule = entity->GetModule<UnlockabilityModule>();

    const UpgradeModule& upgrade = entity->Require<UpgradeModule>();
    // Copied now, since the live module changes with the upgrade. With 12 copies and a cost of 10,
    // GetCopiesCountPostUpgrade gives 2.
    copiesCountPreUpgrade = cardModule.CopiesCount();
    copiesNeedPreUpgrade = upgrade.GetCardCost(cardModule);
    // Tests the level that this upgrade leads to. If level 5 is the highest, a card at level 4 has
    // no next cost and keeps 0.
    if (!upgrade.IsMaxLevel(cardModule, levelPreUpgrade + 1))
        copiesNeedPostUpgrade = upgrade.GetCardCost(cardModule, 1);

    // A card without a PropertyModule gets 0 here, while the getters themselves return empty.
    rentCapacity = TryGetPreUpgradeMaxRent().value_or(0);
    rentPerHour = TryGetPreUpgradeRentPerHour().value_or(0);
    if (const auto* building = entity->GetModule<BuildingModule>()) {
        instancesCount = building->BuildingInstanceCount();
        maxInstancesPreUpgrade = building->GetMaxInstances(levelPreUpgrade);
        maxInstancesPostUpgrade = building->GetMaxInstances(levelPreUpgrade + 1);
    }
}

// Base income is the lowest production at that level. The level is passed in, so the answer
// doesn't shift when the live card is upgraded.
std::optional<int> CardUpgradeCeremonyData::BaseIncomeAt(int level) const {
    const auto* profit = entity->GetModule<ResidentialProfitModule>();
    return profit ? std::optional(profit->GetMinProductionForLevel(level)) : std::nullopt;
}

std::optional<int> CardUpgradeCeremonyData::TryGetMaxIncome() const {
    const auto* profit = entity->GetModule<ResidentialProfitModule>();
    return profit ? std::optional(profit->GetMaxProductionForLevel(levelPreUpgrade)) : std::nullopt;
}

std::optional<int> CardUpgradeCeremonyData::TryGetIncomeUpgradeAmount() const {
    const std::optional<int> before = TryGetPreUpgradeBaseIncome();
    // The second value needs no test of its own: both come from the same module, so they exist
    // together. 40 before and 55 after give 15.
    return before ? std::optional(*TryGetPostUpgradeBaseIncome() - *before) : std::nullopt;
}

std::optional<std::uint64_t> CardUpgradeCeremonyData::RentPerHourAt(int level) const {
    const auto* property = entity->GetModule<PropertyModule>();
    return property ? std::optional(property->GetGeneratedRentPerHour(level)) : std::nullopt;
}

std::optional<std::uint64_t> CardUpgradeCeremonyData::MaxRentAt(int level) const {
    const auto* property = entity->GetModule<PropertyModule>();
    return property ? std::optional(property->GetRentCapacity(level)) : std::nullopt;
}

BuildingUpgradeCeremonyData::BuildingUpgradeCeremonyData(std::shared_ptr<GameEntity> card,
                                                         Ref<SimulationBuilding> building)
    : UpgradeCeremonyData(std::move(card)), building(building) {}

// Asked of the building at every call, not stored, so the upgraded figure appears only once the
// upgrade has been applied. 0 when the building is gone.
int BuildingUpgradeCeremonyData::GetUpgradedIncomeWithBonus() const {
    return building ? building->RentPerHour() : 0;
}

std::uint32_t BuildingUpgradeCeremonyData::GetCurrentNeedValue(const SimulationNeed& need) {
    return need.NeedData().usage == NeedUsage::Consume ? need.NeedCurrentValue() : 0;
}

int BuildingUpgradeCeremonyData::TryGetPostUpgradeNeedsValue(std::size_t index) const {
    const std::vector<NeedDependency>& needs = GetNeedDependencies();
    // The index follows the order in which the base constructor gathered the needs from the card's
    // modules.
    return index < needs.size() ? ValueForLevel(*needs[index].data, levelPreUpgrade + 1) : 0;
}

void UpgradeCeremony::OnUpdateCeremony() {
    // Time stops adding up once the ceremony is taken over. With updates of 0.5 seconds, the sixth
    // reaches 3 and ends it.
    if (isTakenOver || (secondsWaited += Application::Current().GetClock().DeltaTime()) < LongestWait) return;
    CompleteCeremony();
    Broadcast(UpgradeCardCeremonyEnd{});
}

}  // namespace Velmora
