#pragma once

#include <string>
#include <vector>

#include "screens/upgrades/in_place_upgrade_manager.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

class Button;
class SimulationBuilding;
class SimulationNeed;
struct BuildingSelectionViewData;

// One need of the selected building: what it supplies, or how much of its demand is met.
class BuildingSelectionNeedIcon : public IconItem {
public:
    Ref<Button> button;

    void Refresh(const SimulationNeed& need);
    void OnNeedIconClicked();  // tells tutorials
    static void Describe(Description& icon);

private:
    Ref<GatedGauge> needGauge;
    Ref<LocalizedText> buildingNeedsText, needTitleText;
    std::string residentialNeedsLocKey = "GENERIC_FRACTION", businessNeedsLocKey = "CARD_GAIN";
};

// The rent or the bonus of a building, and its needs.
class BuildingSelectionCollapsedPanel : public Component {
public:
    std::vector<Ref<BuildingSelectionNeedIcon>> needIconItems;

    void ConfigurePanel(const SimulationBuilding& building);
    void ShowRentOrBoost(const SimulationBuilding& building);
    void ShowNeed(const SimulationBuilding& building, std::size_t index);
    static void Describe(Description& panel);

private:
    Ref<Image> rentImage, decorationBoostImage;
    Ref<LocalizedText> rentAndBoostTitleText, rentAmountText, boostAmountText, rentAndBoostDescriptionText;
    Ref<LocalizedText> suppliesAndNeedsTitleText, decorationLocationText;
    Ref<SceneObject> needsComponent, decorationLocationPanel;
    std::string rentLocKey, boostLocKey, suppliesLocKey, needLocKey, boostsSuppliesLocKey,
        boostFromDecorationsLocKey;
};

// How a residence's rent comes about.
class BuildingSelectionExpandedPanel : public Component {
public:
    void ConfigurePanel(const SimulationBuilding& residence);
    static void Describe(Description& panel);

private:
    Ref<GatedGauge> needsSatisfactionGauge;
    Ref<LocalizedText> buildingLevelText, baseRentText, totalRentText;
    Ref<LocalizedText> needsSatisfactionPercentageText, needsSatisfactionAmountText;
};

// Celebrates an upgrade on the panel. The panel keeps the old figures until the timeline asks for the new ones.
class UpgradeCeremonyBuildingSelectionViewManager : public InPlaceUpgradeManager {
public:
    void SetBuilding(const BuildingSelectionViewData& selected);
    void InitializeCommunicationComponent() override;
    void SkipCeremony() override {}

    static void Describe(Description& manager);

private:
    void ShowLevel(int level) override { levelText->Localize({std::to_string(level)}); }
    void ChangeTextSignal() override;
    void ChangeNeedValue(std::size_t row) override;

    Ref<LocalizedText> levelText;
    Ref<BuildingSelectionCollapsedPanel> panel;
    Ref<SimulationBuilding> simulationBuilding;
};

}  // namespace Velmora
