/*
 * Defines the analytics events for peep stories, claimed missions and travel between cities.
 * Constructors pass a fixed name and keyed values to AnalyticsEvent; only city travel also changes
 * how its event is dispatched.
 */
#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

struct AnalyticsPeepStoryOpened : AnalyticsEvent {
    AnalyticsPeepStoryOpened(const UniqueId& story, const UniqueId& mission)
        : AnalyticsEvent("peepStoryOpened", {{"peepStoryID", story}, {"missionID", mission}}) {}
};

struct AnalyticsPeepStoryClosed : AnalyticsEvent {
    // Story and mission share a type, so swapping them compiles; the story comes first.
    AnalyticsPeepStoryClosed(const UniqueId& story, const UniqueId& mission, bool skipped)
        : AnalyticsEvent("peepStoryClosed",
                         {{"peepStoryID", story}, {"missionID", mission}, {"peepStorySkipped", skipped}}) {}
};

struct AnalyticsMissionClaimed : AnalyticsEvent {
    explicit AnalyticsMissionClaimed(std::string mission)
        : AnalyticsEvent("missionClaimed", {{"missionID", std::move(mission)}}) {}
};

struct AnalyticsCityTravel : AnalyticsEvent {
    explicit AnalyticsCityTravel(std::string city)
        : AnalyticsEvent("cityTravel", {{"targetCity", std::move(city)}}) {}
    // Overrides the base class's answer for this event alone; the others here keep the default.
    bool DispatchImmediately() const override { return true; }
};

}  // namespace Velmora
