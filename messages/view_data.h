#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/flags.h"
#include "messages/navigation.h"

namespace Velmora {

struct CityMetricsData;

// What the UxStateManager hands to the views of the city. See also feature_views.h, and
// screens/states/selection_view_data.h for the selected building or plot.

struct BigCardViewData {
    std::shared_ptr<GameEntity> cardEntity;
    BigCardEnterSource bigCardEnterSource = BigCardEnterSource::Default;
    Ref<WorldProperty> lot;
};

// Which bubbles float over the city.
enum class DooberFilter {
    None = 0,
    MissionHint = 1,
    PeepThought = 2,
    MoneyCollect = 4,
    CityProblem = 8,
    All = -1
};
template <>
inline constexpr bool isFlags<DooberFilter> = true;
struct DooberViewData {
    DooberFilter filter = DooberFilter::All;
};

struct SettingsViewData {
    UxStateTrigger visitedFrom = UxStateTrigger::Settings;  // goes into CloseSettingsView
};

struct WorldMapHudViewData {
    bool isLoadingScene = false;
    UniqueId cityTargeted;
    bool reopenPreviousAchievementsTab = false;
};

// Travels as a shared pointer, which may be empty.
struct WorldMapLandmarkData {
    UniqueId cityId;
    std::shared_ptr<GameEntity> missionEntity;  // the mission that unlocks the city, or none
    bool isCityAvailable = false;
    UniqueId currentSessionId;
    std::shared_ptr<const CityMetricsData> cityMetrics;
};

using VideoViewData = VideoViewEnter;

// Travels as a shared pointer: the developer page steps through the texts of an open view.
struct LoadingViewData {
    std::string lastSessionId;  // where the load started; "GameStart" for the first one
    bool autoplayFlavorText = true;
    bool randomizeFlavorText = true;
    int flavorTextIndex = 0;
    float removalDelay = -1;            // seconds; above 0 it replaces the view's own
    std::optional<bool> isMinigameWon;  // on the way back from one
};

}  // namespace Velmora
