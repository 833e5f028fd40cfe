/*
 * Fills the pages that explain the figures of one selected lot. Initialize hands each tab the
 * lot's simulation object, world object and card entity; a click on the tab's button selects it,
 * and its OnSelected then reads those objects and writes the texts and gauges. Nothing is cached
 * between selections, so a page that stays open keeps the numbers of the moment it was selected.
 * Where a page splits a total into parts, one part is worked out as the difference, so that the
 * parts add up to the total shown.
 */
#include "screens/selection/property_tabs.h"

#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "screens/cards/widgets/production_time_level_component.h"
#include "screens/selection/figure_texts.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"
#include "world/city/world_property.h"

namespace Velmora {

void PropertySelectionTab::OnCreated() {
    // The tab listens to the button on its own object, so a tab placed on an object without a
    // button would fail here.
    Object().Get<Button>()->clicked.Add(this, [this] { SelectTab(); });
}

// Has to run before the tab is first selected: each OnSelected uses these references without
// checking them.
void PropertySelectionTab::Initialize(const PropertySelectionViewData& data) {
    simulationProperty = data.simulationProperty;
    worldProperty = data.worldProperty;
    propertyEntity = data.propertyEntity;
    // Points into the entity stored just above. The two belong together, so a new entity always
    // needs its module looked up again.
    propertyModule = &propertyEntity->Require<PropertyModule>();
}

void WealthPropertySelectionTab::Describe(Description& tab) {
    SelectionTab::Describe(tab);
    using Self = WealthPropertySelectionTab;
    tab.Add<&Self::propertyLevelText, &Self::basePropertyWealthText, &Self::buildingWealthText,
            &Self::totalPropertyWealthText>();
}

void WealthPropertySelectionTab::OnSelected() {
    const int level = simulationProperty->Level();
    // What was paid for a lot stays its own.
    const std::uint64_t price =
        propertyEntity->Require<CardModule>().ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
    // The base is the lot's own wealth at this level plus its price. A lot with a price of 600 and
    // a wealth of 50 has a base of 650.
    const std::uint64_t base = propertyModule->GetWealth(level) + price, total = simulationProperty->Wealth();
    ShowFigure(*propertyLevelText, level);
    ShowFigure(*basePropertyWealthText, base);
    // The amounts are unsigned, so a base above the total would wrap round to a huge number.
    // Capping it at the total gives 0 instead: with both at 650 the buildings add 650 - 650 = 0.
    ShowFigure(*buildingWealthText, total - std::min(base, total));
    ShowFigure(*totalPropertyWealthText, total);
}

void PopulationPropertySelectionTab::Describe(Description& tab) {
    SelectionTab::Describe(tab);
    using Self = PopulationPropertySelectionTab;
    tab.Add<&Self::gauge, &Self::houseAndHotelsPopulationText, &Self::totalPropertyPopulationText,
            &Self::needsSatisfactionPercentageText, &Self::needsSatisfactionValueText>();
}

void PopulationPropertySelectionTab::OnSelected() {
    const SimulationProperty& lot = *simulationProperty;
    gauge->SetGaugeValue(lot.TotalNeedsSatisfaction());
    ShowPercent(*needsSatisfactionPercentageText, lot.TotalNeedsSatisfaction());
    ShowFigure(*houseAndHotelsPopulationText, lot.TotalBasePopulation());
    // The share that comes from satisfied needs is whatever the population has beyond its base.
    ShowFigure(*needsSatisfactionValueText, lot.Population() - lot.TotalBasePopulation());
    ShowFigure(*totalPropertyPopulationText, lot.Population());
}

void RentPerHourPropertySelectionTab::Describe(Description& tab) {
    SelectionTab::Describe(tab);
    using Self = RentPerHourPropertySelectionTab;
    tab.Add<&Self::gauge, &Self::housesAndHotelsBaseRentText, &Self::totalRentPerHourText,
            &Self::boostAmountText, &Self::needsSatisfactionPercentageText, &Self::needsSatisfactionValueText,
            &Self::boostComponent>();
}

void RentPerHourPropertySelectionTab::OnSelected() {
    const SimulationProperty& lot = *simulationProperty;
    // This page treats the rent without buffs as its total and lists a boost separately, so that
    // the boost isn't counted as an effect of the needs.
    const float rent = lot.HourlyCurrencyProductionNoBuff();
    gauge->SetGaugeValue(lot.TotalNeedsSatisfaction());
    ShowPercent(*needsSatisfactionPercentageText, lot.TotalNeedsSatisfaction());
    ShowFigure(*housesAndHotelsBaseRentText, lot.BaseHourlyCurrencyProduction());
    ShowFigure(*needsSatisfactionValueText, rent - lot.BaseHourlyCurrencyProduction());
    ShowFigure(*totalRentPerHourText, rent);

    // TryGetActiveBuff demands a place for its value, but only its answer is used. The amount
    // shown below is the difference between the rent with and without buffs.
    float boost = 0;
    const IBuffController* buffs = lot.BuffController();
    // A lot may have no buff controller, which counts as having no boost. The component is hidden
    // by its opacity and its object stays active.
    boostComponent->SetOpacity(buffs && buffs->BoostRent().TryGetActiveBuff(*propertyEntity, boost) ? 1 : 0);
    ShowFigure(*boostAmountText, lot.HourlyCurrencyProduction() - rent);
}

void BuiltPropertySelectionTab::Describe(Description& tab) {
    SelectionTab::Describe(tab);
    using Self = BuiltPropertySelectionTab;
    tab.Add<&Self::gauge, &Self::builtHousesAndHotelsText, &Self::builtBusinessesText,
            &Self::builtDecorationsText, &Self::totalBuiltTilesText, &Self::totalTilesOnPropertyText>();
}

void BuiltPropertySelectionTab::OnSelected() {
    const WorldProperty& lot = *worldProperty;
    const int size = propertyModule->RetrieveSize();
    // Both counts are cast before dividing, or the integer division would give 0 for every lot
    // that isn't full. A size of 0 is raised to 1 to avoid dividing by zero.
    gauge->SetGaugeValue(static_cast<float>(lot.TotalBuiltTiles()) / static_cast<float>(std::max(size, 1)));
    ShowFigure(*builtHousesAndHotelsText, lot.GetTileCountForEntityType(GameEntityTypes::Residential));
    ShowFigure(*builtBusinessesText, lot.GetTileCountForEntityType(GameEntityTypes::Business));
    ShowFigure(*builtDecorationsText, lot.GetTileCountForEntityType(GameEntityTypes::Decoration));
    ShowFigure(*totalBuiltTilesText, lot.TotalBuiltTiles());
    ShowFigure(*totalTilesOnPropertyText, size);
}

void RentLimitPropertySelectionTab::Describe(Description& tab) {
    SelectionTab::Describe(tab);
    using Self = RentLimitPropertySelectionTab;
    tab.Add<&Self::rentPerHourText, &Self::productionTimeText, &Self::rentLimitText>();
}

void RentLimitPropertySelectionTab::OnSelected() {
    ShowMinutes(*productionTimeText, MinutesToFill(*simulationProperty));
    // Unlike the total on the rent page, this rate includes buffs.
    ShowFigure(*rentPerHourText, simulationProperty->HourlyCurrencyProduction());
    ShowFigure(*rentLimitText, simulationProperty->GetRentCapacity());
}

void ProductionTimePropertySelectionTab::Describe(Description& tab) {
    using Self = ProductionTimePropertySelectionTab;
    SelectionTab::Describe(tab);
    tab.Add<&Self::levelBarComponents, &Self::gaugeFill>();
}

int ProductionTimePropertySelectionTab::FirstLevelOfBar(int level, int maxLevel, int elements) {
    // Puts the card's level in the middle, then moves the bar back so that it doesn't run past the
    // last level, and finally never starts below 1. With five elements and ten levels, level 6
    // gives min(6 - 2, 10 - 5 + 1) = 4, so the bar shows 4 to 8; level 9 gives min(7, 6) = 6, so
    // it shows 6 to 10. The lower limit has to come last, because a card with fewer levels than
    // elements makes the upper one fall below 1.
    return std::max(1, std::min(level - elements / 2, maxLevel - elements + 1));
}

void ProductionTimePropertySelectionTab::OnSelected() {
    const CardModule& card = propertyEntity->Require<CardModule>();
    // From here on this is the level of the element being filled, not the card's own.
    int level = FirstLevelOfBar(card.Level(), card.MaxLevel(), static_cast<int>(levelBarComponents.size()));
    for (const auto& element : levelBarComponents) {
        // Set both ways on each selection, so an element that was hidden for one card comes back
        // for another with more levels.
        element->Object().SetActive(level <= card.MaxLevel());
        // Skipping also leaves the level where it is, so all later elements are hidden too. A card
        // with three levels fills three of five elements and hides the last two.
        if (level > card.MaxLevel()) continue;
        if (level < card.Level()) {
            element->SetAsPreviousLevel();
        } else if (level > card.Level()) {
            element->SetAsNextLevel();
        } else {
            element->SetAsCurrentLevel();
            // The fill ends at the current level's element, which alone knows how far along the
            // bar that is.
            gaugeFill->SetFillAmount(element->GetGaugeValue());
        }
        element->SetLevel(level);
        element->SetProductionTime(propertyModule->GetMinutesOfRent(level));
        ++level;
    }
}

}  // namespace Velmora
