#include "screens/selection/building_panels.h"

#include "engine/base/format.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "screens/selection/figure_texts.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/needs/production_modules.h"
#include "ui/locations/unique_identification_component.h"

namespace Velmora {

namespace {

float FilledShare(const SimulationNeed& need) {
    const auto most = static_cast<float>(need.NeedTotalMaxValue());
    return most > 0 ? static_cast<float>(need.NeedCurrentValue()) / most : 0;
}

LocalizedText::FormatItems FilledOfMost(const SimulationNeed& need) {
    return {ToText(need.NeedCurrentValue()), ToText(need.NeedTotalMaxValue())};
}

}  // namespace

void BuildingSelectionNeedIcon::Describe(Description& icon) {
    IconItem::Describe(icon);
    icon.Add("button", &BuildingSelectionNeedIcon::button);
    icon.Add("needGauge", &BuildingSelectionNeedIcon::needGauge);
    icon.Add("buildingNeedsText", &BuildingSelectionNeedIcon::buildingNeedsText);
    icon.Add("needTitleText", &BuildingSelectionNeedIcon::needTitleText);
    icon.Add("residentialNeedsLocKey", &BuildingSelectionNeedIcon::residentialNeedsLocKey);
    icon.Add("businessNeedsLocKey", &BuildingSelectionNeedIcon::businessNeedsLocKey);
}

void BuildingSelectionNeedIcon::Refresh(const SimulationNeed& need) {
    if (need.NeedData().usage == NeedUsage::Provide) {
        needGauge->Hide();
        buildingNeedsText->LocalizeKeyWithParameters(businessNeedsLocKey, {ToText(need.NeedTotalMaxValue())});
    } else if (need.NeedData().usage == NeedUsage::Consume) {
        needGauge->SetGaugeValue(FilledShare(need));
        needGauge->Show();
        buildingNeedsText->LocalizeKeyWithParameters(residentialNeedsLocKey, FilledOfMost(need));
    }
    needTitleText->LocalizeKey(need.Name());
}

void BuildingSelectionNeedIcon::OnNeedIconClicked() {
    Object().Get<UniqueIdentificationComponent>()->SendTap();
}

void NeedIconItem::Describe(Description& item) {
    IconItem::Describe(item);
    item.Add("needFillBar", &NeedIconItem::needFillBar);
    item.Add("consumeGroup", &NeedIconItem::consumeGroup);
    item.Add("provideGroup", &NeedIconItem::provideGroup);
    item.Add("consumeText", &NeedIconItem::consumeText);
    item.Add("provideText", &NeedIconItem::provideText);
}

void NeedIconItem::Refresh(const SimulationNeed& need) {
    consumeGroup->SetOpacity(need.NeedData().usage == NeedUsage::Consume ? 1 : 0);
    provideGroup->SetOpacity(need.NeedData().usage == NeedUsage::Provide ? 1 : 0);
    needFillBar->SetFillAmount(FilledShare(need));
    consumeText->Localize(FilledOfMost(need));
    ShowFigure(*provideText, need.NeedTotalMaxValue());
}

void BuildingSelectionCollapsedPanel::Describe(Description& panel) {
    using Panel = BuildingSelectionCollapsedPanel;
    panel.Add("needIconItems", &Panel::needIconItems);
    panel.Add("rentImage", &Panel::rentImage);
    panel.Add("decorationBoostImage", &Panel::decorationBoostImage);
    panel.Add("rentAndBoostTitleText", &Panel::rentAndBoostTitleText);
    panel.Add("rentAmountText", &Panel::rentAmountText);
    panel.Add("boostAmountText", &Panel::boostAmountText);
    panel.Add("rentAndBoostDescriptionText", &Panel::rentAndBoostDescriptionText);
    panel.Add("suppliesAndNeedsTitleText", &Panel::suppliesAndNeedsTitleText);
    panel.Add("decorationLocationText", &Panel::decorationLocationText);
    panel.Add("needsComponent", &Panel::needsComponent);
    panel.Add("decorationLocationPanel", &Panel::decorationLocationPanel);
    panel.Add("rentLocKey", &Panel::rentLocKey);
    panel.Add("boostLocKey", &Panel::boostLocKey);
    panel.Add("suppliesLocKey", &Panel::suppliesLocKey);
    panel.Add("needLocKey", &Panel::needLocKey);
    panel.Add("boostsSuppliesLocKey", &Panel::boostsSuppliesLocKey);
}

void BuildingSelectionCollapsedPanel::ConfigurePanel(const SimulationBuilding& building) {
    ShowRentOrBoost(building);
    needsComponent->SetActive(!building.Needs().empty());
    for (std::size_t index = 0; index < needIconItems.size(); ++index) ShowNeed(building, index);

    const bool isDecoration = building.Entity()->GetModule<ProductionBoostModule>() != nullptr;
    const bool provides = building.BuildingNeedUsage() == NeedUsage::Provide;
    suppliesAndNeedsTitleText->LocalizeKey(provides       ? suppliesLocKey
                                           : isDecoration ? boostsSuppliesLocKey
                                                          : needLocKey);
    decorationLocationPanel->SetActive(isDecoration);
    if (const auto lot = building.Property(); isDecoration && lot && lot->Entity())
        decorationLocationText->LocalizeKey(lot->Entity()->Require<InfoModule>().Name());
}

void BuildingSelectionCollapsedPanel::ShowRentOrBoost(const SimulationBuilding& building) {
    const bool earns = building.ProfitModule() != nullptr;
    rentImage->Object().SetActive(earns);
    rentAmountText->Object().SetActive(earns);
    rentAndBoostDescriptionText->Object().SetActive(earns);
    decorationBoostImage->Object().SetActive(!earns);
    boostAmountText->Object().SetActive(!earns);
    rentAndBoostTitleText->LocalizeKey(earns ? rentLocKey : boostLocKey);
    if (earns) return ShowFigure(*rentAmountText, building.RentPerHour());

    const auto* decoration = building.Entity()->GetModule<ProductionBoostModule>();
    const std::int64_t boost = decoration ? ValueForLevel(decoration->Data(), building.Card().Level())
                                          : std::int64_t{building.AppliedDecorationBonus()};
    ShowFigure(*boostAmountText, boost);
    decorationBoostImage->Object().GetRect()->SetGrey(!decoration && boost == 0);
}

void BuildingSelectionCollapsedPanel::ShowNeed(const SimulationBuilding& building, std::size_t index) {
    BuildingSelectionNeedIcon& icon = *needIconItems.at(index);
    icon.SetVisible(index < building.Needs().size());
    if (index >= building.Needs().size()) return;
    icon.SetIconVisible(building.Needs()[index].GetUniqueId());
    icon.Refresh(building.Needs()[index]);
}

void BuildingSelectionExpandedPanel::Describe(Description& panel) {
    using Panel = BuildingSelectionExpandedPanel;
    panel.Add("needsSatisfactionGauge", &Panel::needsSatisfactionGauge);
    panel.Add("buildingLevelText", &Panel::buildingLevelText);
    panel.Add("baseRentText", &Panel::baseRentText);
    panel.Add("totalRentText", &Panel::totalRentText);
    panel.Add("needsSatisfactionPercentageText", &Panel::needsSatisfactionPercentageText);
    panel.Add("needsSatisfactionAmountText", &Panel::needsSatisfactionAmountText);
}

void BuildingSelectionExpandedPanel::ConfigurePanel(const SimulationBuilding& residence) {
    const ResidentialProfitModule& profit = *residence.ProfitModule();
    const int level = residence.Card().Level();
    const float filled = residence.GetNeedsFilledPercentage();
    ShowFigure(*buildingLevelText, level);
    ShowFigure(*baseRentText, profit.GetMinProductionForLevel(level));
    ShowFigure(*totalRentText, residence.RentPerHour());
    needsSatisfactionGauge->SetGaugeValue(filled);
    ShowPercent(*needsSatisfactionPercentageText, filled);
    ShowFigure(*needsSatisfactionAmountText, profit.GetNeedProductionForLevel(level, filled));
}

void UpgradeCeremonyBuildingSelectionViewManager::Describe(Description& manager) {
    InPlaceUpgradeManager::Describe(manager);
    manager.Add("levelText", &UpgradeCeremonyBuildingSelectionViewManager::levelText);
    manager.Add("panel", &UpgradeCeremonyBuildingSelectionViewManager::panel);
}

void UpgradeCeremonyBuildingSelectionViewManager::InitializeCommunicationComponent() {
    FetchCeremony<BuildingUpgradeCeremony>([this](const auto& data) { Play(data, data.wealthValue); });
}

void UpgradeCeremonyBuildingSelectionViewManager::ChangeTextSignal() {
    if (simulationBuilding) panel->ShowRentOrBoost(*simulationBuilding);
}

void UpgradeCeremonyBuildingSelectionViewManager::ChangeNeedValue(std::size_t row) {
    if (simulationBuilding && row < panel->needIconItems.size()) panel->ShowNeed(*simulationBuilding, row);
}

}  // namespace Velmora
