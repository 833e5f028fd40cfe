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

template <class... Numbers>
void ShowFigures(LocalizedText& text, Numbers... numbers) {
    text.Localize({NumberLocalization::Figure(numbers)...});
}

}  // namespace

void WorldMapCityStatsCityUnlock::Describe(Description& unlock) {
    unlock.Add("soloCityUnlockText", &WorldMapCityStatsCityUnlock::soloCityUnlockText);
    unlock.Add("cityToLevelUpLogo", &WorldMapCityStatsCityUnlock::cityToLevelUpLogo);
    unlock.Add("cityUnlockableLogo", &WorldMapCityStatsCityUnlock::cityUnlockableLogo);
}

void WorldMapCityStatsCityUnlock::ConfigureUnlock(const Condition& condition, const UniqueId& cityToUnlock,
                                                  const FeatureUnlockAssetLibraryInstance& logos) {
    CityPresentation::ShowLogo(*cityToLevelUpLogo, logos, condition.TargetContext());
    CityPresentation::ShowLogo(*cityUnlockableLogo, logos, cityToUnlock);
    CityPresentation::ShowCondition(*soloCityUnlockText, condition, cityToUnlock);
}

void WorldMapCityStatsPanel::Describe(Description& panel) {
    WorldMapPanel::Describe(panel);
    panel.Add("cityUnlockComponent", &WorldMapCityStatsPanel::cityUnlockComponent);
    panel.Add("cityLogo", &WorldMapCityStatsPanel::cityLogo);
    panel.Add("elementsToTint", &WorldMapCityStatsPanel::elementsToTint);
    panel.Add("newCityBanner", &WorldMapCityStatsPanel::newCityBanner);
    panel.Add("statsGroup", &WorldMapCityStatsPanel::statsGroup);
    panel.Add("cityPosterInstance", &WorldMapCityStatsPanel::cityPosterInstance);
    panel.Add("greyedWhenLocked", &WorldMapCityStatsPanel::greyedWhenLocked);
    panel.Add("nameText", &WorldMapCityStatsPanel::nameText);
    panel.Add("levelText", &WorldMapCityStatsPanel::levelText);
    panel.Add("wealthText", &WorldMapCityStatsPanel::wealthText);
    panel.Add("populationText", &WorldMapCityStatsPanel::populationText);
    panel.Add("rentPerHourText", &WorldMapCityStatsPanel::rentPerHourText);
    panel.Add("propertyCardsText", &WorldMapCityStatsPanel::propertyCardsText);
    panel.Add("utilityCardsText", &WorldMapCityStatsPanel::utilityCardsText);
    panel.Add("railroadCardsText", &WorldMapCityStatsPanel::railroadCardsText);
    panel.Add("changeCityButton", &WorldMapCityStatsPanel::changeCityButton);
    panel.Add("backButton", &WorldMapCityStatsPanel::backButton);
}

void WorldMapCityStatsPanel::OnCreated() {
    changeCityButton->clicked.Add(this, [this] { onChangeCity(cityId); });
    backButton->clicked.Add(this, [this] { onBack(); });
    SetAsAlreadyVisited();
}

void WorldMapCityStatsPanel::Hide() {
    WorldMapPanel::Hide();
    cityPosterInstance->ClearId();
}

void WorldMapCityStatsPanel::ConfigureCityStatsPanel(const UniqueId& city, const CityMetricsData& metrics,
                                                     const Color& color) {
    cityId = city;
    cityPosterInstance->SetUniqueId(city);
    CityPresentation::ShowLogo(*cityLogo, *logos, city);
    for (const Ref<Image>& image : elementsToTint) image->SetColor(color.WithAlpha(image->GetColor().a));
    nameText->LocalizeKey(CityPresentation::NameKey(city));
    levelText->Localize({metrics.LevelText()});
    ShowFigures(*wealthText, metrics.wealth);
    ShowFigures(*populationText, metrics.population);
    ShowFigures(*rentPerHourText, metrics.hourlyCurrencyProduction);
    ShowFigures(*propertyCardsText, metrics.ownedPropertyCardAmount, metrics.totalPropertyCardAmount);
    ShowFigures(*utilityCardsText, metrics.ownedUtilityCardAmount, metrics.totalUtilityCardAmount);
    ShowFigures(*railroadCardsText, metrics.ownedRailroadCardAmount, metrics.totalRailroadCardAmount);
    cityUnlockComponent->Object().SetActive(false);
    SetLocked(false);
}

void WorldMapCityStatsPanel::ConfigureCityUnlockConditions(const Condition& condition) {
    cityUnlockComponent->Object().SetActive(true);
    cityUnlockComponent->ConfigureUnlock(condition, cityId, *logos);
}

void WorldMapCityStatsPanel::SetLocked(bool isLocked) {
    statsGroup->SetActive(!isLocked);
    changeCityButton->Object().SetActive(!isLocked);
    greyedWhenLocked->SetGrey(isLocked);
}

void WorldMapCityRavostStatsEntry::Describe(Description& entry) {
    entry.Add("cityLogo", &WorldMapCityRavostStatsEntry::cityLogo);
    entry.Add("lockIcon", &WorldMapCityRavostStatsEntry::lockIcon);
    entry.Add("nameText", &WorldMapCityRavostStatsEntry::nameText);
    entry.Add("levelText", &WorldMapCityRavostStatsEntry::levelText);
    entry.Add("wealthText", &WorldMapCityRavostStatsEntry::wealthText);
    entry.Add("populationText", &WorldMapCityRavostStatsEntry::populationText);
    entry.Add("rentPerHourText", &WorldMapCityRavostStatsEntry::rentPerHourText);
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
    cityLogo->GetRect().SetGrey(isLocked);
    lockIcon->SetActive(isLocked);
    levelText->Object().SetActive(!isLocked);
}

void WorldMapCityRavostStatsPanel::Describe(Description& panel) {
    WorldMapPanel::Describe(panel);
    panel.Add("ravostEntryBlueprint", &WorldMapCityRavostStatsPanel::ravostEntryBlueprint);
    panel.Add("content", &WorldMapCityRavostStatsPanel::content);
    panel.Add("backButton", &WorldMapCityRavostStatsPanel::backButton);
    panel.Add("totalWealthText", &WorldMapCityRavostStatsPanel::totalWealthText);
    panel.Add("totalPopulationText", &WorldMapCityRavostStatsPanel::totalPopulationText);
    panel.Add("totalRentPerHourText", &WorldMapCityRavostStatsPanel::totalRentPerHourText);
    panel.Add("listOrder", &WorldMapCityRavostStatsPanel::listOrder);
}

void WorldMapCityRavostStatsPanel::OnCreated() {
    backButton->clicked.Add(this, [this] { onBack(); });
}

void WorldMapCityRavostStatsPanel::AddStatEntry(const UniqueId& city, const CityMetricsData& metrics,
                                                bool isLocked) {
    WorldMapCityRavostStatsEntry& entry = Instantiate(*ravostEntryBlueprint, content.TryGet());
    entry.Object().SetActive(true);
    entry.Initialize(city, metrics, isLocked, *logos);
    entries.push_back(&entry);
    ShowFigures(*totalWealthText, totalWealth += metrics.wealth);
    ShowFigures(*totalPopulationText, totalPopulation += metrics.population);
    ShowFigures(*totalRentPerHourText,
                totalRentPerHour += static_cast<std::uint64_t>(metrics.hourlyCurrencyProduction));
}

void WorldMapCityRavostStatsPanel::ReorderStatEntries() {
    for (int place = 0; const UniqueId& city : listOrder) {
        const auto entry = std::ranges::find_if(
            entries, [&](const auto& row) { return city.Match(row->CityId()).MatchExactly(); });
        if (entry != entries.end()) (*entry)->Object().SetSiblingIndex(place++);
    }
}

}  // namespace Velmora
