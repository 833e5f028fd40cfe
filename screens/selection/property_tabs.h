/*
 * Declares the pages behind the figures on a lot's tag, one class for each figure. They share a
 * base that keeps the selected lot in its simulation, world and card forms, and each page
 * overrides OnSelected to turn these into texts and gauges. Initialize must come before the first
 * selection, because the pages use the base's members unchecked.
 */
#pragma once

#include <memory>
#include <vector>

#include "screens/states/selection_view_data.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/selection_tabs.h"

namespace Velmora {

class ProductionTimeLevelComponent;
class PropertyModule;

// Explains one figure of the selected lot. It works its numbers out each time it is selected.
class PropertySelectionTab : public SelectionTab {
public:
    void Initialize(const PropertySelectionViewData& data);
    void OnCreated() override;

protected:
    // The simulation object supplies rent, population and wealth, while the world object is asked
    // for the tiles that are built on.
    Ref<SimulationProperty> simulationProperty;
    Ref<WorldProperty> worldProperty;
    // Shared ownership keeps the entity alive for as long as the tab refers to it.
    std::shared_ptr<GameEntity> propertyEntity;
    // Not owned: it is the module of propertyEntity and is null until Initialize.
    const PropertyModule* propertyModule = nullptr;
};

class WealthPropertySelectionTab : public PropertySelectionTab {
public:
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    Ref<LocalizedText> propertyLevelText, basePropertyWealthText, buildingWealthText, totalPropertyWealthText;
};

class PopulationPropertySelectionTab : public PropertySelectionTab {
public:
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    Ref<GatedGauge> gauge;
    Ref<LocalizedText> houseAndHotelsPopulationText, totalPropertyPopulationText;
    Ref<LocalizedText> needsSatisfactionPercentageText, needsSatisfactionValueText;
};

class RentPerHourPropertySelectionTab : public PropertySelectionTab {
public:
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    Ref<GatedGauge> gauge;
    Ref<LocalizedText> housesAndHotelsBaseRentText, totalRentPerHourText, boostAmountText;
    Ref<LocalizedText> needsSatisfactionPercentageText, needsSatisfactionValueText;
    // A canvas group, so that the whole boost section can be faded out at once by its opacity.
    Ref<CanvasGroup> boostComponent;
};

class BuiltPropertySelectionTab : public PropertySelectionTab {
public:
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    Ref<GatedGauge> gauge;
    Ref<LocalizedText> builtHousesAndHotelsText, builtBusinessesText, builtDecorationsText;
    Ref<LocalizedText> totalBuiltTilesText, totalTilesOnPropertyText;
};

class RentLimitPropertySelectionTab : public PropertySelectionTab {
public:
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    Ref<LocalizedText> rentPerHourText, productionTimeText, rentLimitText;
};

// A bar of the levels around the card's own.
class ProductionTimePropertySelectionTab : public PropertySelectionTab {
public:
    // Static and free of any state, so the choice of levels can be tested without building a tab.
    static int FirstLevelOfBar(int level, int maxLevel, int elements);
    static void Describe(Description& tab);

private:
    void OnSelected() override;

    // Ordered from the lowest level to the highest. Their number decides how many levels the bar
    // can show.
    std::vector<Ref<ProductionTimeLevelComponent>> levelBarComponents;
    Ref<Image> gaugeFill;
};

}  // namespace Velmora
