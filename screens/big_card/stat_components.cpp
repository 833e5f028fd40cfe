/*
 * Writes a card's figures into the rows of a stat panel. The setters of StatEvaluator each choose
 * a row, a text key and the values, and the shared Set fills in the row's value and its upgrade
 * tag. A row that is null is skipped, so an evaluator can push its figures without knowing which
 * panel it has. The panel types differ in the rows that they describe.
 */
#include "screens/big_card/stat_components.h"

#include "engine/base/format.h"
#include "engine/ui/field_kinds.h"
#include "services/localization/number_localization.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

void UpgradeTag::Describe(Description& tag) {
    tag.Add<&UpgradeTag::upgradeTxt>();
}

void UpgradeTag::SetUpgradeAmount(const std::string& key, StatGain gain) {
    // An empty gain hides the tag, but a gain of 0 still shows it.
    Object().SetActive(gain.has_value());
    if (gain) upgradeTxt->LocalizeKeyWithParameters(key, {ToText(*gain)});
}

void StatComponent::Describe(Description& row) {
    row.Add<&StatComponent::txtStatValue>();
}

void StatComponent::SetStatValue(const std::string& key, LocalizedText::FormatItems items) {
    txtStatValue->LocalizeKeyWithParameters(key, std::move(items));
    // The value may have been hidden for an earlier card, as happens for a locked neighbourhood
    // bonus.
    txtStatValue->Object().SetActive(true);
}

void StatComponent::SetUpgradeAmount(const std::string& key, StatGain gain) {
    // Inactive objects are searched too, because an empty gain switches the tag off and a later
    // gain has to find it again. A row without a tag shows its value alone.
    if (const auto tag = Object().GetBelow<UpgradeTag>(Include::Inactive)) tag->SetUpgradeAmount(key, gain);
}

void IconStatComponent::Describe(Description& row) {
    // The base fields have to be added here as well, or the row would lack its value text.
    StatComponent::Describe(row);
    row.Add<&IconStatComponent::icon>();
}

void NeedStatComponent::Describe(Description& row) {
    using Self = NeedStatComponent;
    StatComponent::Describe(row);
    row.Add<&Self::needIconItem, &Self::txtNeedTitle>();
}

void StatEvaluator::Describe(Description& panel) {
    using Self = StatEvaluator;
    panel.Add<&Self::wealthStatComponent, &Self::locFootprintSizeKey, &Self::locValuePerHourKey,
              &Self::locGenericValueKey, &Self::locUpgradeValueKey, &Self::locPercentageUpgradeValueKey>();
}

void StatEvaluator::Set(const Ref<StatComponent>& row, const std::string& key,
                        LocalizedText::FormatItems items, StatGain gain) {
    if (!row) return;
    row->SetStatValue(key, std::move(items));
    row->SetUpgradeAmount(locUpgradeValueKey, gain);
}

void StatEvaluator::SetMaxRent(int rent, StatGain gain) {
    Set(maxRentStatComponent, locValuePerHourKey, {ToText(rent)}, gain);
}

void StatEvaluator::SetRentCapacity(std::uint64_t capacity, StatGain gain) {
    // Shares its row with SetMaxRent. Building cards use that one and property cards this one, so
    // the two don't meet on one card.
    Set(maxRentStatComponent, locGenericValueKey, {ToText(capacity)}, gain);
}

void StatEvaluator::SetRentPerHour(int rent, StatGain gain) {
    Set(rentPerHourStatComponent, locGenericValueKey, {ToText(rent)}, gain);
}

void StatEvaluator::SetWealth(std::uint64_t wealth, StatGain gain) {
    Set(wealthStatComponent, locGenericValueKey, {ToText(wealth)}, gain);
}

void StatEvaluator::SetPopulation(int population, StatGain gain) {
    Set(populationStatComponent, locGenericValueKey, {ToText(population)}, gain);
}

void StatEvaluator::SetProductionBoost(int boost, StatGain gain) {
    Set(productionBoostStatComponent, locGenericValueKey, {ToText(boost)}, gain);
}

void StatEvaluator::SetBuildableArea(int cells) {
    // The evaluator reads this size without a level, so there is no gain to show.
    Set(buildableAreaSizeComponent, locGenericValueKey, {ToText(cells)});
}

void StatEvaluator::SetFootprint(int width, int depth) {
    Set(footprintStatComponent, locFootprintSizeKey, {ToText(width), ToText(depth)});
}

void StatEvaluator::SetNeighborhoodBonusStat(float percent) {
    // Set would skip a missing row by itself, but the direct call after it would not.
    if (!neighborhoodBonusStatComponent) return;
    Set(neighborhoodBonusStatComponent, locPercentageUpgradeValueKey, {NumberLocalization::Figure(percent)});
    neighborhoodBonusStatComponent->HideStatIconValue();
}

void StatEvaluator::SetNeighborhoodBonusIconLock() {
    if (!neighborhoodBonusStatComponent) return;
    // Both bonus methods set the value and the icon, so a panel used again doesn't keep the state
    // of the previous card.
    neighborhoodBonusStatComponent->HideStatValue();
    neighborhoodBonusStatComponent->ShowIconValue();
}

void StatEvaluator::HideAllNeeds() {
    for (const auto& row : needStatComponents) row->Object().SetActive(false);
}

void StatEvaluator::ShowNeedStat(const NeedDependency& need, std::size_t index, int cardLevel,
                                 StatGain gain) {
    // The panel has a fixed number of rows. With three of them, a need at index 3 is left out.
    if (index >= needStatComponents.size()) return;
    const auto& row = needStatComponents[index];
    // HideAllNeeds has switched the rows off before, so only those that get a need come back.
    row->Object().SetActive(true);
    row->SetNeedIcon(need.info->UniqueIdT());
    row->SetNeedTitle(need.info->name);
    Set(row, locGenericValueKey, {ToText(ValueForLevel(*need.data, cardLevel))}, gain);
}

void ResidentialStatsComponent::Describe(Description& panel) {
    StatEvaluator::Describe(panel);
    using Self = ResidentialStatsComponent;
    // What is listed here decides what the panel can show. There is no footprint row, so the
    // footprint that a building's evaluator pushes stops at the null check in Set.
    panel.Add<&Self::rentPerHourStatComponent, &Self::populationStatComponent, &Self::needStatComponents>();
}

void BusinessStatsComponent::Describe(Description& panel) {
    using Self = BusinessStatsComponent;
    StatEvaluator::Describe(panel);
    panel.Add<&Self::footprintStatComponent, &Self::needStatComponents>();
}

void DecorationStatsComponent::Describe(Description& panel) {
    using Self = DecorationStatsComponent;
    StatEvaluator::Describe(panel);
    panel.Add<&Self::footprintStatComponent, &Self::productionBoostStatComponent>();
}

void PropertyStatsComponent::Describe(Description& panel) {
    using Self = PropertyStatsComponent;
    StatEvaluator::Describe(panel);
    // No need rows here, as the evaluator for properties pushes no needs.
    panel.Add<&Self::maxRentStatComponent, &Self::neighborhoodBonusStatComponent,
              &Self::buildableAreaSizeComponent>();
}

}  // namespace Velmora
