#include "screens/big_card/stat_components.h"

#include "engine/base/format.h"
#include "engine/ui/field_kinds.h"
#include "services/localization/number_localization.h"
#include "simulation/modules/needs/need_module.h"

namespace Velmora {

void UpgradeTag::Describe(Description& tag) {
    tag.Add("upgradeTxt", &UpgradeTag::upgradeTxt);
}

void UpgradeTag::SetUpgradeAmount(const std::string& key, StatGain gain) {
    Object().SetActive(gain.has_value());
    if (gain) upgradeTxt->LocalizeKeyWithParameters(key, {ToText(*gain)});
}

void StatComponent::Describe(Description& row) {
    row.Add("txtStatValue", &StatComponent::txtStatValue);
}

void StatComponent::SetStatValue(const std::string& key, LocalizedText::FormatItems items) {
    txtStatValue->LocalizeKeyWithParameters(key, std::move(items));
    txtStatValue->Object().SetActive(true);
}

void StatComponent::SetUpgradeAmount(const std::string& key, StatGain gain) {
    if (const auto tag = Object().GetBelow<UpgradeTag>(Include::Inactive)) tag->SetUpgradeAmount(key, gain);
}

void IconStatComponent::Describe(Description& row) {
    StatComponent::Describe(row);
    row.Add("icon", &IconStatComponent::icon);
}

void NeedStatComponent::Describe(Description& row) {
    StatComponent::Describe(row);
    row.Add("needIconItem", &NeedStatComponent::needIconItem);
    row.Add("txtNeedTitle", &NeedStatComponent::txtNeedTitle);
}

void StatEvaluator::Describe(Description& panel) {
    panel.Add("wealthStatComponent", &StatEvaluator::wealthStatComponent);
    panel.Add("locFootprintSizeKey", &StatEvaluator::locFootprintSizeKey);
    panel.Add("locValuePerHourKey", &StatEvaluator::locValuePerHourKey);
    panel.Add("locGenericValueKey", &StatEvaluator::locGenericValueKey);
    panel.Add("locUpgradeValueKey", &StatEvaluator::locUpgradeValueKey);
    panel.Add("locPercentageUpgradeValueKey", &StatEvaluator::locPercentageUpgradeValueKey);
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
    Set(buildableAreaSizeComponent, locGenericValueKey, {ToText(cells)});
}

void StatEvaluator::SetFootprint(int width, int depth) {
    Set(footprintStatComponent, locFootprintSizeKey, {ToText(width), ToText(depth)});
}

void StatEvaluator::SetNeighborhoodBonusStat(float percent) {
    if (!neighborhoodBonusStatComponent) return;
    Set(neighborhoodBonusStatComponent, locPercentageUpgradeValueKey, {NumberLocalization::Figure(percent)});
    neighborhoodBonusStatComponent->HideStatIconValue();
}

void StatEvaluator::SetNeighborhoodBonusIconLock() {
    if (!neighborhoodBonusStatComponent) return;
    neighborhoodBonusStatComponent->HideStatValue();
    neighborhoodBonusStatComponent->ShowIconValue();
}

void StatEvaluator::HideAllNeeds() {
    for (const auto& row : needStatComponents) row->Object().SetActive(false);
}

void StatEvaluator::ShowNeedStat(const NeedDependency& need, std::size_t index, int cardLevel,
                                 StatGain gain) {
    if (index >= needStatComponents.size()) return;
    const auto& row = needStatComponents[index];
    row->Object().SetActive(true);
    row->SetNeedIcon(need.info->UniqueIdT());
    row->SetNeedTitle(need.info->name);
    Set(row, locGenericValueKey, {ToText(ValueForLevel(*need.data, cardLevel))}, gain);
}

void ResidentialStatsComponent::Describe(Description& panel) {
    StatEvaluator::Describe(panel);
    using Self = ResidentialStatsComponent;
    panel.Add("rentPerHourStatComponent", &Self::rentPerHourStatComponent);
    panel.Add("populationStatComponent", &Self::populationStatComponent);
    panel.Add("needStatComponents", &Self::needStatComponents);
}

void BusinessStatsComponent::Describe(Description& panel) {
    StatEvaluator::Describe(panel);
    panel.Add("footprintStatComponent", &BusinessStatsComponent::footprintStatComponent);
    panel.Add("needStatComponents", &BusinessStatsComponent::needStatComponents);
}

void DecorationStatsComponent::Describe(Description& panel) {
    StatEvaluator::Describe(panel);
    panel.Add("footprintStatComponent", &DecorationStatsComponent::footprintStatComponent);
    panel.Add("productionBoostStatComponent", &DecorationStatsComponent::productionBoostStatComponent);
}

void PropertyStatsComponent::Describe(Description& panel) {
    StatEvaluator::Describe(panel);
    panel.Add("maxRentStatComponent", &PropertyStatsComponent::maxRentStatComponent);
    panel.Add("neighborhoodBonusStatComponent", &PropertyStatsComponent::neighborhoodBonusStatComponent);
    panel.Add("buildableAreaSizeComponent", &PropertyStatsComponent::buildableAreaSizeComponent);
}

}  // namespace Velmora
