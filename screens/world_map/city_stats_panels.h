/*
 * Declares the two panels that show the figures of cities, and the parts they are made of: a block
 * for the unlock condition and a row for the list. Both panels use a library of logos that their
 * owner has to assign before filling them.
 */
#pragma once

#include "screens/world_map/world_map_panel.h"

namespace Velmora {

class Button;
class CityPosterInstance;
class UiRect;
struct CityMetricsData;

// Says which city has to grow before another one opens.
class WorldMapCityStatsCityUnlock : public Component {
public:
    void ConfigureUnlock(const Condition& condition, const UniqueId& cityToUnlock,
                         const FeatureUnlockAssetLibraryInstance& logos);
    static void Describe(Description& unlock);

private:
    Ref<LocalizedText> soloCityUnlockText;
    Ref<Image> cityToLevelUpLogo, cityUnlockableLogo;
};

// The figures of one city, and the way there.
class WorldMapCityStatsPanel : public WorldMapPanel {
public:
    // Receives the city configured last.
    std::function<void(const UniqueId&)> onChangeCity;
    // Used without a check when the panel is filled.
    Ref<FeatureUnlockAssetLibraryInstance> logos;

    // These come after Show.
    void ConfigureCityStatsPanel(const UniqueId& city, const CityMetricsData& metrics, const Color& color);
    // Needs the city from ConfigureCityStatsPanel and must come after it, since that call hides
    // the unlock block.
    void ConfigureCityUnlockConditions(const Condition& condition);
    // Has no public counterpart: configuring the panel again is what unlocks it.
    void SetAsLocked() { SetLocked(true); }
    void SetAsNew() { newCityBanner->SetActive(true); }
    void SetAsAlreadyVisited() { newCityBanner->SetActive(false); }

    void Hide() override;
    void OnCreated() override;
    static void Describe(Description& panel);

private:
    void SetLocked(bool isLocked);

    Ref<WorldMapCityStatsCityUnlock> cityUnlockComponent;
    Ref<Image> cityLogo;
    std::vector<Ref<Image>> elementsToTint;
    Ref<SceneObject> newCityBanner, statsGroup;
    Ref<CityPosterInstance> cityPosterInstance;
    Ref<UiRect> greyedWhenLocked;
    Ref<LocalizedText> nameText, levelText, wealthText, populationText, rentPerHourText;
    Ref<LocalizedText> propertyCardsText, utilityCardsText, railroadCardsText;
    Ref<Button> changeCityButton, backButton;

    UniqueId cityId;
};

// One row of the list, copied from a blueprint by AddStatEntry. It remembers its city so that
// ReorderStatEntries can find it again.
class WorldMapCityRavostStatsEntry : public Component {
public:
    void Initialize(const UniqueId& city, const CityMetricsData& metrics, bool isLocked,
                    const FeatureUnlockAssetLibraryInstance& logos);
    const UniqueId& CityId() const { return cityId; }

    static void Describe(Description& entry);

private:
    Ref<Image> cityLogo;
    Ref<SceneObject> lockIcon;
    Ref<LocalizedText> nameText, levelText, wealthText, populationText, rentPerHourText;
    UniqueId cityId;
};

// All cities side by side, with their sums.
class WorldMapCityRavostStatsPanel : public WorldMapPanel {
public:
    Ref<FeatureUnlockAssetLibraryInstance> logos;

    // Call it once for each city; rows are never removed.
    void AddStatEntry(const UniqueId& city, const CityMetricsData& metrics, bool isLocked);
    // Places just the rows that exist by now, so it belongs after the last AddStatEntry.
    void ReorderStatEntries();

    void OnCreated() override;
    static void Describe(Description& panel);

private:
    Ref<WorldMapCityRavostStatsEntry> ravostEntryBlueprint;  // inactive
    Ref<SceneObject> content;
    Ref<Button> backButton;
    Ref<LocalizedText> totalWealthText, totalPopulationText, totalRentPerHourText;
    // The cities in the order wanted for their rows; it may name cities that have none.
    std::vector<UniqueId> listOrder;

    std::vector<Ref<WorldMapCityRavostStatsEntry>> entries;
    // Running sums over the rows added so far. Nothing sets them back to 0.
    std::uint64_t totalWealth = 0, totalPopulation = 0, totalRentPerHour = 0;
};

}  // namespace Velmora
