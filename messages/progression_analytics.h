/*
 * Defines the analytics events for a player's progress through missions, episodes, city levels and
 * achievement tiers. Each type is only a constructor: it hands AnalyticsEvent a fixed event name
 * and the keyed values, and adds no state or behaviour of its own. A sender therefore supplies all
 * values when it creates the event.
 */
#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

struct AnalyticsMissionObjectiveSkipped : AnalyticsEvent {
    AnalyticsMissionObjectiveSkipped(std::string mission, int skipCost)
        : AnalyticsEvent("skipMissionObjective",
                         {{"missionID", std::move(mission)}, {"skipCost", skipCost}}) {}
};

struct AnalyticsMissionCompleted : AnalyticsEvent {
    // Both parameters are strings, so swapped arguments would still compile: the mission comes
    // first, then the episode.
    AnalyticsMissionCompleted(std::string mission, std::string episode)
        : AnalyticsEvent("missionCompleted",
                         {{"missionID", std::move(mission)}, {"episodeID", std::move(episode)}}) {}
};

struct AnalyticsEpisodeCompleted : AnalyticsEvent {
    // Explicit, so that a bare string can't silently turn into an event.
    explicit AnalyticsEpisodeCompleted(std::string episode)
        : AnalyticsEvent("episodeCompleted", {{"episodeID", std::move(episode)}}) {}
};

struct AnalyticsCityLevelUp : AnalyticsEvent {
    explicit AnalyticsCityLevelUp(int newLevel) : AnalyticsEvent("cityLevelUp", {{"newLevel", newLevel}}) {}
};

struct AnalyticsAchievementTierRewardsClaimed : AnalyticsEvent {
    // The tier stands between the two strings here, while the category goes last, as in the
    // parameter list that is sent.
    AnalyticsAchievementTierRewardsClaimed(std::string achievement, int tier, std::string category)
        : AnalyticsEvent("achievementTierRewardsClaimed", {{"achievementId", std::move(achievement)},
                                                           {"achievementTier", tier},
                                                           {"achievementCategory", std::move(category)}}) {}
};

}  // namespace Velmora
