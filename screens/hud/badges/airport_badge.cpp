/*
 * Works out which of three icons the badge shows, from answers that arrive separately: the metrics
 * of the cities, the entities that unlock things, the current city and the number of achievements
 * to claim. The handlers store their part and call Evaluate, which derives every icon anew from
 * what is stored, so the answers may come in any order. Until the current city is known and the
 * achievements are unlocked, all three icons stay hidden.
 */
#include "screens/hud/badges/airport_badge.h"

#include "core/ids/consts_filter.h"
#include "engine/scene/field_kinds.h"
#include "messages/achievements.h"
#include "messages/content_access.h"
#include "messages/game_session.h"
#include "messages/world.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/text/localized_text.h"
#include "world/city/world_city.h"
#include "world/globe/city_status.h"

namespace Velmora {

namespace {

// A missing entity, or one without the module, counts as locked, so nothing shows before the
// entities have come.
bool IsUnlocked(const GameEntityPtr& entity) {
    const auto* unlockability = entity ? entity->GetModule<UnlockabilityModule>() : nullptr;
    return unlockability && unlockability->Satisfied();
}

}  // namespace

void AirportPopupEventServiceProvider::Describe(Description& provider) {
    using Self = AirportPopupEventServiceProvider;
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&Self::notificationIcon, &Self::achievementIcon, &Self::achievementCount, &Self::knownIcon,
                 &Self::knownText>();
}

void AirportPopupEventServiceProvider::Init() {
    notificationIcon->SetActive(false);
    achievementIcon->SetActive(false);
    knownIcon->SetActive(false);
    On<GetAllCityMetricsResponse>([this](const GetAllCityMetricsResponse& response) {
        allCityMetrics = response.cityMetricsData;
        Evaluate();
    });
    On(&AirportPopupEventServiceProvider::OnEntities);
    On<WorldCityResponse>([this](const WorldCityResponse& response) {
        // A response without a city leaves the last known id in place.
        if (response.worldCity) currentCityId = response.worldCity->GetUniqueId();
        Evaluate();
    });
    On<GameSessionOpen>([this](const GameSessionOpen& session) {
        currentCityId = session.sessionContext;
        Evaluate();
    });
    On<UpdateAchievementsNotification>([this](const UpdateAchievementsNotification& update) {
        achievementsToClaim = update.achievementsToClaim;
        // The result is stored rather than asked for in Evaluate, since HasNews may also lower the
        // remembered count.
        areAchievementsNew = knownAchievements.HasNews(achievementsToClaim);
        Evaluate();
    });
    // There is nothing to store here: Evaluate asks the entities again whether they are satisfied.
    On<UnlockabilitySatisfied>(&AirportPopupEventServiceProvider::Evaluate);
    Send(RequestEntities({ConstsFilter::TravelAvailable, ConstsFilter::AchievementsFeature},
                         TagMatchResultType::MatchFull));
    Send(MainWorldCityRequest{});
}

void AirportPopupEventServiceProvider::OnEnabled() {
    Send(GetAllCityMetricsRequest{});
}

void AirportPopupEventServiceProvider::OnMissionObjectiveComplete(const GameActionMessage& action) {
    if (!action.Verb().Is(Tags::Open) || !action.Goal().Is(Tags::WorldMap)) return;
    if (!IsUnlocked(achievementsFeature)) return;  // the map doesn't show them yet
    knownAchievements.Look(achievementsToClaim);
    areAchievementsNew = false;
}

void AirportPopupEventServiceProvider::OnEntities(const GameEntityByIdResponse& response) {
    for (const GameEntityPtr& entity : response.content) {
        if (entity->Type() == GameEntityTypes::Cities) travelUnlocks.push_back(entity);
        if (ConstsFilter::AchievementsFeature.Match(entity->ContentId()).MatchExactly())
            achievementsFeature = entity;
    }
    Evaluate();
}

void AirportPopupEventServiceProvider::Evaluate() {
    // Without this id the loop below couldn't leave out the city that the player is in.
    if (currentCityId.IsEmpty()) return;
    const bool isUnlocked = IsUnlocked(achievementsFeature);
    bool hasNews = achievementsToClaim > 0;
    for (const auto& [city, metrics] : allCityMetrics)
        hasNews |= !city.Match(currentCityId).IsEqual() && CallsForAVisit(city, metrics);
    notificationIcon->SetActive(isUnlocked && hasNews);
    achievementIcon->SetActive(isUnlocked && areAchievementsNew);
    // The two counting icons exclude each other. With 3 achievements to claim, achievementIcon
    // shows while they are new and knownIcon once they have been looked at; with 0 knownIcon is
    // hidden.
    knownIcon->SetActive(isUnlocked && achievementsToClaim > 0 && !areAchievementsNew);
    for (const auto& text : {achievementCount, knownText})
        text->Localize({std::to_string(achievementsToClaim)});
}

// A city with a wealth of 0 calls if an entity whose id is exactly the city's plus the travel tag
// is unlocked. Any city, whatever its wealth, calls if it has a full property.
bool AirportPopupEventServiceProvider::CallsForAVisit(const UniqueId& city,
                                                      const CityMetricsData& metrics) const {
    // The tag goes onto a copy, as the city's id is a key of the map that Evaluate is walking
    // through.
    const UniqueId travel = UniqueId(city).AddTag(Tags::TravelAvailable);
    for (const GameEntityPtr& unlock : travelUnlocks) {
        if (metrics.wealth == 0 && travel.Match(unlock->ContentId()).IsEqual() && IsUnlocked(unlock))
            return true;
    }
    return CityStatus::CountFullProperties(metrics) > 0;
}

}  // namespace Velmora
