#pragma once

#include "messages/city.h"
#include "messages/entities.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

// Something waits on the world map: a new city, a full lot in another one, or achievements to claim, which it
// counts. There is no badge before the achievements are unlocked.
class AirportPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    void OnEnabled() override;
    static void Describe(Description& provider);

private:
    void Init() override;
    void OnEntities(const GameEntityByIdResponse& response);
    void Evaluate();
    bool CallsForAVisit(const UniqueId& city, const CityMetricsData& metrics) const;

    Ref<SceneObject> notificationIcon, achievementIcon;
    Ref<LocalizedText> achievementCount;

    UniqueId currentCityId;
    OrderedMap<UniqueId, CityMetricsData> allCityMetrics;
    std::vector<GameEntityPtr> travelUnlocks;
    GameEntityPtr achievementsFeature;
    int claimableAchievements = 0;
};

}  // namespace Velmora
