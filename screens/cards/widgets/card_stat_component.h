#pragma once

#include "screens/cards/card_look.h"
#include "screens/cards/widgets/production_time_level_component.h"
#include "screens/cards/widgets/stat_figures.h"

namespace Velmora {

// The area below a card's name: a title, and the figure that matters for the card's kind.
class CardStatComponent : public Component {
public:
    void Show(const CardLook& look);

    // The time that a lot holds rent for, under its usual title, until the next look is shown.
    void ShowProductionTimeLevelComponent();
    void ShowProductionTimeComponent(float minutes);
    void ShowProductionTimeDifferenceComponent(float minutes);
    void HideProductionTimeComponent() { productionTimeLevelComponent->Object().SetActive(false); }

    static void Describe(Description& stats);

private:
    void SetTitle(const std::string& key);
    void ShowFigure(const CardFigure& figure);
    Ref<Component> WidgetOf(CardFigure::Kind kind) const;

    Ref<LocalizedText> txtInfoComponentTitle;
    Ref<NeedsIconGroup> needsGroup;
    Ref<RentComponent> rentComponent, propertyRentComponent;
    Ref<WealthComponent> wealthComponent;
    Ref<CardBoostComponent> boostComponent;
    Ref<RentBonusComponent> propertyRentBonusComponent;
    Ref<ProductionTimeLevelComponent> productionTimeLevelComponent;
    Ref<SceneObject> propertyUpgradeTokenComponent, railroadUtilityUpgradeTokenComponent,
        buildingUpgradeTokenComponent;
    Ref<SceneObject> buildingUpgrade;   // what a token says,
    Ref<LocalizedText> buildingCopies;  // or this while copies are missing
    Ref<Image> imgBackground;
    float buildingCardAlpha = 0.75f, propertyCardAlpha = 1;
};

}  // namespace Velmora
