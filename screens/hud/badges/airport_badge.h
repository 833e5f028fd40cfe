#pragma once

#include "messages/city.h"
#include "messages/entities.h"
#include "screens/hud/badges/known_count.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

// Something waits on the world map: a new city, a full lot in another one, or achievements to claim, which it
// counts. That number calls only for those that have come since the player was last there. There is no badge before
// the achievements are unlocked.
class AirportPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    void OnEnabled() override;
    void OnMissionObjectiveComplete(const GameActionMessage& action) override;
    static void Describe(Description& provider);

private:
    void Init() override;
    void OnEntities(const GameEntityByIdResponse& response);
    void Evaluate();
    bool CallsForAVisit(const UniqueId& city, const CityMetricsData& metrics) const;

    Ref<SceneObject> notificationIcon, achievementIcon, knownIcon;
    Ref<LocalizedText> achievementCount, knownText;

    UniqueId currentCityId;
    OrderedMap<UniqueId, CityMetricsData> allCityMetrics;
    std::vector<GameEntityPtr> travelUnlocks;
    GameEntityPtr achievementsFeature;
    int achievementsToClaim = 0;
    bool areAchievementsNew = false;
    KnownCount knownAchievements{"KnownAchievements"};
};

}  // namespace Velmora
