/*
 * Fills the panels for a selected building from its simulation. The collapsed panel shows rent or
 * boost and a row of needs, and the expanded one breaks the rent of a residence down. During an
 * upgrade ceremony the view manager calls the same methods of the collapsed panel piece by piece,
 * so that each figure changes on its own signal. Nothing is cached between calls except the
 * selected building, so each refresh reads the current state.
 */
#include "screens/selection/building_panels.h"

#include "engine/base/format.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "screens/selection/figure_texts.h"
#include "screens/states/selection_view_data.h"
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
    // A need with 30 of 40 gives 0.75. One with a maximum of 0 counts as empty, which avoids a
    // division by zero.
    return most > 0 ? static_cast<float>(need.NeedCurrentValue()) / most : 0;
}

LocalizedText::FormatItems FilledOfMost(const SimulationNeed& need) {
    return {ToText(need.NeedCurrentValue()), ToText(need.NeedTotalMaxValue())};
}

}  // namespace

void BuildingSelectionNeedIcon::Describe(Description& icon) {
    using Self = BuildingSelectionNeedIcon;
    IconItem::Describe(icon);
    icon.Add<&Self::button, &Self::needGauge, &Self::buildingNeedsText, &Self::needTitleText,
             &Self::residentialNeedsLocKey, &Self::businessNeedsLocKey>();
}

// A need that is provided has only its total, so the gauge goes and the text takes one value. A
// consumed one fills the gauge and takes two, current and total. For another usage gauge and text
// stay as they were, and only the title changes.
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

void BuildingSelectionCollapsedPanel::Describe(Description& panel) {
    using Self = BuildingSelectionCollapsedPanel;
    panel.Add<&Self::needIconItems, &Self::rentImage, &Self::decorationBoostImage,
              &Self::rentAndBoostTitleText, &Self::rentAmountText, &Self::boostAmountText,
              &Self::rentAndBoostDescriptionText, &Self::suppliesAndNeedsTitleText,
              &Self::decorationLocationText, &Self::needsComponent, &Self::decorationLocationPanel,
              &Self::rentLocKey, &Self::boostLocKey, &Self::suppliesLocKey, &Self::needLocKey,
              &Self::boostsSuppliesLocKey, &Self::boostFromDecorationsLocKey>();
}

void BuildingSelectionCollapsedPanel::ConfigurePanel(const SimulationBuilding& building) {
    ShowRentOrBoost(building);
    needsComponent->SetActive(!building.Needs().empty());
    // Runs over the icons and not over the needs, so that icons left from a building with more
    // needs are hidden. Needs beyond the last icon aren't shown.
    for (std::size_t index = 0; index < needIconItems.size(); ++index) ShowNeed(building, index);

    const bool isDecoration = building.Entity()->GetModule<ProductionBoostModule>() != nullptr;
    const bool provides = building.BuildingNeedUsage() == NeedUsage::Provide;
    // Providing is checked first, so a decoration that also provides a need gets the title for
    // supplies.
    suppliesAndNeedsTitleText->LocalizeKey(provides       ? suppliesLocKey
                                           : isDecoration ? boostsSuppliesLocKey
                                                          : needLocKey);
    decorationLocationPanel->SetActive(isDecoration);
    // The building may stand on no lot, or on one without an entity; then there is no name to set.
    if (const auto lot = building.Property(); isDecoration && lot && lot->Entity())
        decorationLocationText->LocalizeKey(lot->Entity()->Require<InfoModule>().Name());
}

// Tells three cases apart: a building with a profit module shows its rent, a decoration the boost
// that it gives, and any other building the boost that it receives. Every image and text is
// switched in both directions, because the panel is reused from one building to the next.
void BuildingSelectionCollapsedPanel::ShowRentOrBoost(const SimulationBuilding& building) {
    const bool earns = building.ProfitModule() != nullptr;
    rentImage->Object().SetActive(earns);
    rentAmountText->Object().SetActive(earns);
    rentAndBoostDescriptionText->Object().SetActive(earns);
    decorationBoostImage->Object().SetActive(!earns);
    boostAmountText->Object().SetActive(!earns);
    const auto* decoration = building.Entity()->GetModule<ProductionBoostModule>();
    rentAndBoostTitleText->LocalizeKey(earns        ? rentLocKey
                                       : decoration ? boostLocKey
                                                    : boostFromDecorationsLocKey);
    if (earns) return ShowFigure(*rentAmountText, building.RentPerHour());

    // For a decoration this is the value at the level of its card, for the others the bonus that
    // is applied to them now.
    const std::int64_t boost = decoration ? ValueForLevel(decoration->Data(), building.Card().Level())
                                          : std::int64_t{building.AppliedDecorationBonus()};
    ShowFigure(*boostAmountText, boost);
    // Grey marks a building that could be boosted and isn't: a bonus of 0 greys the image, one of
    // 15 doesn't. A decoration keeps its color whatever its value.
    decorationBoostImage->Object().GetRect()->SetGrey(!decoration && boost == 0);
}

void BuildingSelectionCollapsedPanel::ShowNeed(const SimulationBuilding& building, std::size_t index) {
    BuildingSelectionNeedIcon& icon = *needIconItems.at(index);
    // With three icons and two needs, index 2 hides its icon and returns before the list of needs
    // is read past its end. The index must be that of an existing icon, since at() throws
    // otherwise.
    icon.SetVisible(index < building.Needs().size());
    if (index >= building.Needs().size()) return;
    icon.SetIconVisible(building.Needs()[index].GetUniqueId());
    icon.Refresh(building.Needs()[index]);
}

void BuildingSelectionExpandedPanel::Describe(Description& panel) {
    using Self = BuildingSelectionExpandedPanel;
    panel.Add<&Self::needsSatisfactionGauge, &Self::buildingLevelText, &Self::baseRentText,
              &Self::totalRentText, &Self::needsSatisfactionPercentageText,
              &Self::needsSatisfactionAmountText>();
}

void BuildingSelectionExpandedPanel::ConfigurePanel(const SimulationBuilding& residence) {
    // Dereferenced without a check, so this panel may be configured only for a building with a
    // profit module.
    const ResidentialProfitModule& profit = *residence.ProfitModule();
    const int level = residence.Card().Level();
    // One share feeds the gauge, the percentage and the amount that needs add to the rent, so the
    // three agree with each other.
    const float filled = residence.GetNeedsFilledPercentage();
    ShowFigure(*buildingLevelText, level);
    ShowFigure(*baseRentText, profit.GetMinProductionForLevel(level));
    ShowFigure(*totalRentText, residence.RentPerHour());
    needsSatisfactionGauge->SetGaugeValue(filled);
    ShowPercent(*needsSatisfactionPercentageText, filled);
    ShowFigure(*needsSatisfactionAmountText, profit.GetNeedProductionForLevel(level, filled));
}

void UpgradeCeremonyBuildingSelectionViewManager::Describe(Description& manager) {
    using Self = UpgradeCeremonyBuildingSelectionViewManager;
    InPlaceUpgradeManager::Describe(manager);
    manager.Add<&Self::levelText, &Self::panel>();
}

void UpgradeCeremonyBuildingSelectionViewManager::SetBuilding(const BuildingSelectionViewData& selected) {
    // Until this has run there is no building, and the two signal handlers below do nothing.
    simulationBuilding = selected.simulationBuilding;
    upgradedBuilding = selected.buildingSceneObject;
}

void UpgradeCeremonyBuildingSelectionViewManager::InitializeCommunicationComponent() {
    FetchCeremony<BuildingUpgradeCeremony>([this](const auto& data) { Play(data, data.wealthValue); });
}

void UpgradeCeremonyBuildingSelectionViewManager::ChangeTextSignal() {
    // Reads the building again when the signal comes, so the text shows the rent or boost of that
    // moment.
    if (simulationBuilding) panel->ShowRentOrBoost(*simulationBuilding);
}

void UpgradeCeremonyBuildingSelectionViewManager::ChangeNeedValue(std::size_t row) {
    // The row comes from the caller and may exceed the number of icons; such a signal is dropped
    // here, before at() in ShowNeed would throw. A row with an icon but no need just hides that
    // icon.
    if (simulationBuilding && row < panel->needIconItems.size()) panel->ShowNeed(*simulationBuilding, row);
}

}  // namespace Velmora
