#pragma once

#include "screens/cards/widgets/production_time_level_component.h"
#include "screens/cards/widgets/stat_figures.h"

namespace Velmora {

// The area below a card's name: a title, and the figure that matters for the card's kind.
class CardStatComponent : public Component {
public:
    OptionToggle showCardLevelUpgradeFeature = OptionToggle::Auto;

    // Shows the widgets of that kind of card. An id of no kind changes nothing.
    void ApplyCardType(const UniqueId& type);
    void SetTitle(const std::string& key);
    void HideTitle() { txtInfoComponentTitle->SetEnabled(false); }
    void SetBackgroundOpacity(float opacity);
    void ShowBackground() { imgBackground->Object().SetActive(true); }
    void HideBackground() { imgBackground->Object().SetActive(false); }

    void ShowRent(std::uint64_t rent) { ShowAmount(*rentComponent, rent); }
    void ShowRentUpgrade(std::uint64_t gain) { ShowGain(*rentComponent, locRentUpgrade, gain); }
    void HideRent() { rentComponent->Object().SetActive(false); }
    void HideRentUpgrade() { rentComponent->HideUpgradeText(); }

    void ShowWealth(std::uint64_t wealth) { ShowAmount(*wealthComponent, wealth); }
    void ShowWealthUpgrade(std::uint64_t gain) { ShowGain(*wealthComponent, locWealthUpgrade, gain); }
    void HideWealth() { wealthComponent->Object().SetActive(false); }
    void HideWealthUpgrade() { wealthComponent->HideUpgradeText(); }

    void SetNeeds(const std::vector<NeedDependency>& needs, int level) { needsGroup->SetNeeds(needs, level); }
    void SetNeedsUpgrade(const std::vector<NeedDependency>& needs, int level);
    void SwapNeedForWealth();
    void SwapWealthForNeed();

    void SetBoostAmount(int boost) { boostComponent->ShowAmount(std::to_string(boost)); }
    void ShowBoostUpgrade(int boost);
    void HideBoostUpgrade() { boostComponent->HideUpgradeText(); }

    void ShowMaxRent() { propertyRentComponent->Object().SetActive(true); }
    void HideMaxRent() { propertyRentComponent->Object().SetActive(false); }
    void SetMaxRentAmount(std::uint64_t rent) { propertyRentComponent->ShowAmount(std::to_string(rent)); }

    void SetRentBonusAmount(float share);
    void ShowRentBonusUpgrade(float share);
    void HideRentBonus() { propertyRentBonusComponent->HideAmountText(); }
    void HideRentBonusUpgrade() { propertyRentBonusComponent->HideUpgradeText(); }

    void ShowProductionTimeComponent(float minutes);
    void ShowProductionTimeDifferenceComponent(float minutes);
    void HideProductionTimeComponent() { productionTimeLevelComponent->Object().SetActive(false); }

    void SetAsCardPropertyUpgradeToken();
    void SetAsCardRailroadUtilityUpgradeToken();
    void SetAsCardBuildingUpgradeToken();
    // These apply showCardLevelUpgradeFeature, unless it is Auto.
    void RefreshPropertyCardUpgradeToken() { Refresh(*propertyUpgradeTokenComponent); }
    void RefreshBuildingCardUpgradeToken() { Refresh(*buildingUpgradeTokenComponent); }

    static void Describe(Description& stats);

private:
    void ShowAmount(StatFigure& figure, std::uint64_t amount);
    void ShowGain(StatFigure& figure, const std::string& titleKey, std::uint64_t gain);
    void ShowProductionTimeLevelComponent(const std::string& titleKey);
    void ShowOnlyWidget(const Component* widget);
    void ShowOnlyToken(const Ref<SceneObject>& token);
    void BecomeToken(const Ref<SceneObject>& token, const Component* widget);
    void Refresh(SceneObject& token) const;

    Ref<LocalizedText> txtInfoComponentTitle;
    Ref<NeedsIconGroup> needsGroup;
    Ref<RentComponent> rentComponent, propertyRentComponent;
    Ref<WealthComponent> wealthComponent;
    Ref<CardBoostComponent> boostComponent;
    Ref<RentBonusComponent> propertyRentBonusComponent;
    Ref<ProductionTimeLevelComponent> productionTimeLevelComponent;
    Ref<SceneObject> propertyUpgradeTokenComponent, railroadUtilityUpgradeTokenComponent,
        buildingUpgradeTokenComponent;
    Ref<Image> imgBackground;

    std::string locNeeds = "CARDSTAT_NEEDS";
    std::string locSupplies = "CARDSTAT_SUPPLIES";
    std::string locWealth = "TOGGLE_FILTER_WEALTH";
    std::string locBoost = "CARDSTAT_BOOST";
    std::string locRentBonus = "RAILROAD_STAT_RENTBONUS_SHORT";
    std::string locNeedsUpgrade = "BIGCARD_NEEDS";
    std::string locRentUpgrade = "BIGCARD_RENT_INCREASE";
    std::string locWealthUpgrade = "TOGGLE_FILTER_WEALTH";
    std::string locBoostUpgrade = "BIGCARD_BOOSTS";
    std::string locProductionTime = "PROPERTYPANEL_TITLE_PRODUCTION_TIME";
    std::string locProductionTimeGain = "CARDSTAT_FULL_LATER";
    float buildingCardAlpha = 0.75f, propertyCardAlpha = 1;
};

}  // namespace Velmora
