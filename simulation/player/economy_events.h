/*
 * Defines the analytics events of the player's economy. Each struct only has a constructor, which
 * passes a fixed event name and a list of named values to AnalyticsEvent. The names and keys are
 * what the receiving side sees, so they have to stay as they are even when a struct or parameter
 * is renamed. Texts are taken by value and moved into the list.
 */
#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

// What analytics hears of cards, tokens and ads.

struct AnalyticsPropertyPurchased : AnalyticsEvent {
    explicit AnalyticsPropertyPurchased(std::string property)
        : AnalyticsEvent("propertyPurchased", {{"propertyID", std::move(property)}}) {}
};

// The level to pass is the one after the upgrade, as the key says.
struct AnalyticsCardUpgraded : AnalyticsEvent {
    AnalyticsCardUpgraded(std::string card, std::string type, int starRating, int level)
        : AnalyticsEvent("cardUpgraded", {{"cardID", std::move(card)},
                                          {"cardType", std::move(type)},
                                          {"cardStarRating", starRating},
                                          {"cardLevelUpgradedTo", level}}) {}
};

// Goes out as tokenChanged: of the profile, it reports the token alone.
struct AnalyticsPlayerProfileChanged : AnalyticsEvent {
    AnalyticsPlayerProfileChanged(std::string token, bool isTutorialSelection)
        : AnalyticsEvent("tokenChanged",
                         {{"tokenID", std::move(token)}, {"isTutorialSelection", isTutorialSelection}}) {}
};

struct AnalyticsPlayerTokenUnlocked : AnalyticsEvent {
    explicit AnalyticsPlayerTokenUnlocked(std::string token)
        : AnalyticsEvent("tokenAwarded", {{"tokenID", std::move(token)}}) {}
};

// The failure is sent as text, not as a flag.
struct AnalyticsVideoAdViewed : AnalyticsEvent {
    AnalyticsVideoAdViewed(std::string ad, std::string failure)
        : AnalyticsEvent("adViewed", {{"adSource", std::move(ad)}, {"adFailed", std::move(failure)}}) {}
};

// The parameters come in another order than the keys, and three of them are strings, so a swap
// would still compile. The placement type is the same for each event.
struct AnalyticsAdRevenue : AnalyticsEvent {
    static constexpr char PLACEMENT_TYPE[] = "REWARDED";
    AnalyticsAdRevenue(double revenue, int impressions, std::string provider, std::string placementId,
                       std::string placementName)
        : AnalyticsEvent("adRevenue", {{"adEcpmUsd", revenue},
                                       {"adProvider", std::move(provider)},
                                       {"impressions", impressions},
                                       {"placementId", std::move(placementId)},
                                       {"placementName", std::move(placementName)},
                                       {"placementType", std::string(PLACEMENT_TYPE)}}) {}
};

}  // namespace Velmora
