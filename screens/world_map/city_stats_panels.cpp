/*
 * Fills the panels that show the figures of cities: one for a single city, one that lists several
 * with their totals. Both take CityMetricsData and turn its numbers into localized text through
 * one helper. For a single city the order matters: ConfigureCityStatsPanel puts the panel into its
 * unlocked form, and the unlock condition and the lock are laid over it afterwards. The list grows
 * by a row with each call, and its rows are put in order in a separate step at the end.
 */
#include "screens/world_map/city_stats_panels.h"

#include "core/ids/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "messages/city.h"
#include "services/localization/number_localization.h"
#include "simulation/conditions/condition.h"
#include "ui/libraries/feature_unlock_asset_library.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

namespace {

// Each figure becomes one argument of the text, in the order given. With 3 cards owned out of 22
// the text receives two arguments, 3 and then 22; wealth alone gives it one.
template <class... Numbers>
void ShowFigures(LocalizedText& text, Numbers... numbers) {
    text.Localize({NumberLocalization::Figure(numbers)...});
}

}  // namespace

void WorldMapCityStatsCityUnlock::Describe(Description& unlock) {
    using Self = WorldMapCityStatsCityUnlock;
    unlock.Add<&Self::soloCityUnlockText, &Self::cityToLevelUpLogo, &Self::cityUnlockableLogo>();
}

void WorldMapCityStatsCityUnlock::ConfigureUnlock(const Condition& condition, const UniqueId& cityToUnlock,
                                                  const FeatureUnlockAssetLibraryInstance& logos) {
    // The condition's target is the city that has to grow, so its logo goes first; the other logo
    // belongs to the city that opens in return.
    CityPresentation::ShowLogo(*cityToLevelUpLogo, logos, condition.TargetContext());
    CityPresentation::ShowLogo(*cityUnlockableLogo, logos, cityToUnlock);
    CityPresentation::ShowCondition(*soloCityUnlockText, condition, cityToUnlock);
}

void WorldMapCityStatsPanel::Describe(Description& panel) {
    using Self = WorldMapCityStatsPanel;
    WorldMapPanel::Describe(panel);
    panel.Add<&Self::cityUnlockComponent, &Self::cityLogo, &Self::elementsToTint, &Self::newCityBanner,
              &Self::statsGroup, &Self::cityPosterInstance, &Self::greyedWhenLocked, &Self::nameText,
              &Self::levelText, &Self::wealthText, &Self::populationText, &Self::rentPerHourText,
              &Self::propertyCardsText, &Self::utilityCardsText, &Self::railroadCardsText,
              &Self::changeCityButton, &Self::backButton>();
}

void WorldMapCityStatsPanel::OnCreated() {
    changeCityButton->clicked.Add(this, [this] { onChangeCity(cityId); });
    backButton->clicked.Add(this, [this] { onBack(); });
    // The banner begins hidden. ConfigureCityStatsPanel doesn't touch it, so it changes only
    // through SetAsNew and SetAsAlreadyVisited.
    SetAsAlreadyVisited();
}

void WorldMapCityStatsPanel::Hide() {
    WorldMapPanel::Hide();
    // The poster loses its city together with the panel; the next ConfigureCityStatsPanel gives it
    // one again.
    cityPosterInstance->ClearId();
}

void WorldMapCityStatsPanel::ConfigureCityStatsPanel(const UniqueId& city, const CityMetricsData& metrics,
                                                     const Color& color) {
    // Kept for later: the change button passes it on, and ConfigureCityUnlockConditions names it
    // as the city to unlock.
    cityId = city;
    cityPosterInstance->SetUniqueId(city);
    CityPresentation::ShowLogo(*cityLogo, *logos, city);
    // Takes over the city's colour but leaves each image its own transparency: one with an alpha
    // of 0.5 stays at 0.5, whatever the alpha of the new colour.
    for (const Ref<Image>& image : elementsToTint) image->SetColor(color.WithAlpha(image->GetColor().a));
    nameText->LocalizeKey(CityPresentation::NameKey(city));
    levelText->Localize({metrics.LevelText()});
    ShowFigures(*wealthText, metrics.wealth);
    ShowFigures(*populationText, metrics.population);
    ShowFigures(*rentPerHourText, metrics.hourlyCurrencyProduction);
    ShowFigures(*propertyCardsText, metrics.ownedPropertyCardAmount, metrics.totalPropertyCardAmount);
    ShowFigures(*utilityCardsText, metrics.ownedUtilityCardAmount, metrics.totalUtilityCardAmount);
    ShowFigures(*railroadCardsText, metrics.ownedRailroadCardAmount, metrics.totalRailroadCardAmount);
    // The panel is used again for one city after another, so the traces of a locked predecessor
    // are cleared here. ConfigureCityUnlockConditions and SetAsLocked therefore have to follow
    // this method.
    cityUnlockComponent->Object().SetActive(false);
    SetLocked(false);
}

void WorldMapCityStatsPanel::ConfigureCityUnlockConditions(const Condition& condition) {
    cityUnlockComponent->Object().SetActive(true);
    cityUnlockComponent->ConfigureUnlock(condition, cityId, *logos);
}

// A locked city keeps its name, level and logo but shows neither the figures in statsGroup nor the
// button that leads there.
void WorldMapCityStatsPanel::SetLocked(bool isLocked) {
    statsGroup->SetActive(!isLocked);
    changeCityButton->Object().SetActive(!isLocked);
    greyedWhenLocked->SetGrey(isLocked);
}

void WorldMapCityRavostStatsEntry::Describe(Description& entry) {
    using Self = WorldMapCityRavostStatsEntry;
    entry.Add<&Self::cityLogo, &Self::lockIcon, &Self::nameText, &Self::levelText, &Self::wealthText,
              &Self::populationText, &Self::rentPerHourText>();
}

void WorldMapCityRavostStatsEntry::Initialize(const UniqueId& city, const CityMetricsData& metrics,
                                              bool isLocked, const FeatureUnlockAssetLibraryInstance& logos) {
    cityId = city;
    nameText->LocalizeKey(CityPresentation::NameKey(city));
    levelText->Localize({metrics.LevelText()});
    ShowFigures(*wealthText, metrics.wealth);
    ShowFigures(*populationText, metrics.population);
    ShowFigures(*rentPerHourText, metrics.hourlyCurrencyProduction);
    CityPresentation::ShowLogo(*cityLogo, logos, city);
    // A locked row is greyed and loses its level, but its other figures are filled in as usual,
    // and AddStatEntry counts them in the sums.
    cityLogo->GetRect().SetGrey(isLocked);
    lockIcon->SetActive(isLocked);
    levelText->Object().SetActive(!isLocked);
}

void WorldMapCityRavostStatsPanel::Describe(Description& panel) {
    using Self = WorldMapCityRavostStatsPanel;
    WorldMapPanel::Describe(panel);
    panel.Add<&Self::ravostEntryBlueprint, &Self::content, &Self::backButton, &Self::totalWealthText,
              &Self::totalPopulationText, &Self::totalRentPerHourText, &Self::listOrder>();
}

void WorldMapCityRavostStatsPanel::OnCreated() {
    backButton->clicked.Add(this, [this] { onBack(); });
}

// Adds a row and raises the sums, without looking for an earlier row of the same city: a second
// call for it would list and count it twice.
void WorldMapCityRavostStatsPanel::AddStatEntry(const UniqueId& city, const CityMetricsData& metrics,
                                                bool isLocked) {
    WorldMapCityRavostStatsEntry& entry = Instantiate(*ravostEntryBlueprint, content.TryGet());
    // The blueprint is inactive, so its copy has to be switched on.
    entry.Object().SetActive(true);
    entry.Initialize(city, metrics, isLocked, *logos);
    entries.push_back(&entry);
    // The sum is raised and shown in one step, so the text is right after each row. Cities with
    // 100 and 250 show first 100, then 350.
    ShowFigures(*totalWealthText, totalWealth += metrics.wealth);
    ShowFigures(*totalPopulationText, totalPopulation += metrics.population);
    // Production is converted city by city before it is added, which keeps the total a whole
    // number throughout.
    ShowFigures(*totalRentPerHourText,
                totalRentPerHour += static_cast<std::uint64_t>(metrics.hourlyCurrencyProduction));
}

void WorldMapCityRavostStatsPanel::ReorderStatEntries() {
    // The place moves on only when a row was found, so a listed city without a row leaves no gap:
    // for the order A, B, C without a row for B, A gets place 0 and C place 1. Rows of cities
    // outside the list aren't given a place.
    for (int place = 0; const UniqueId& city : listOrder) {
        const auto entry = std::ranges::find_if(
            entries, [&](const auto& row) { return city.Match(row->CityId()).MatchExactly(); });
        if (entry != entries.end()) (*entry)->Object().SetSiblingIndex(place++);
    }
}

}  // namespace Velmora
