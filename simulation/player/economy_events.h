#pragma once

#include <array>

#include "core/analytics/analytics_event.h"

namespace Velmora {

// What analytics hears of cards, packs, tokens and ads.

struct AnalyticsPropertyPurchased : AnalyticsEvent {
    explicit AnalyticsPropertyPurchased(std::string property)
        : AnalyticsEvent("propertyPurchased", {{"propertyID", std::move(property)}}) {}
};

struct AnalyticsCardUpgraded : AnalyticsEvent {
    AnalyticsCardUpgraded(std::string card, std::string type, int starRating, int level)
        : AnalyticsEvent("cardUpgraded", {{"cardID", std::move(card)},
                                          {"cardType", std::move(type)},
                                          {"cardStarRating", starRating},
                                          {"cardLevelUpgradedTo", level}}) {}
};

struct AnalyticsCardPackAwarded : AnalyticsEvent {
    AnalyticsCardPackAwarded(std::string pack, std::string source)
        : AnalyticsEvent("cardPackAwarded",
                         {{"cardPackID", std::move(pack)}, {"cardPackSource", std::move(source)}}) {}
    // With what was in it: cards by their stars.
    AnalyticsCardPackAwarded(std::string pack, std::string source, std::uint64_t hardCurrency,
                             std::uint64_t softCurrency, const std::array<int, 5>& cards)
        : AnalyticsEvent("cardPackAwarded", {{"cardPackID", std::move(pack)},
                                             {"cardPackSource", std::move(source)},
                                             {"currencyEarnedHC", hardCurrency},
                                             {"currencyEarnedSC", softCurrency},
                                             {"cardsEarned1Star", cards[0]},
                                             {"cardsEarned2Star", cards[1]},
                                             {"cardsEarned3Star", cards[2]},
                                             {"cardsEarned4Star", cards[3]},
                                             {"cardsEarned5Star", cards[4]}}) {}
};

struct AnalyticsPlayerProfileChanged : AnalyticsEvent {
    AnalyticsPlayerProfileChanged(std::string token, bool isTutorialSelection)
        : AnalyticsEvent("tokenChanged",
                         {{"tokenID", std::move(token)}, {"isTutorialSelection", isTutorialSelection}}) {}
};

struct AnalyticsPlayerTokenUnlocked : AnalyticsEvent {
    explicit AnalyticsPlayerTokenUnlocked(std::string token)
        : AnalyticsEvent("tokenAwarded", {{"tokenID", std::move(token)}}) {}
};

struct AnalyticsVideoAdViewed : AnalyticsEvent {
    AnalyticsVideoAdViewed(std::string ad, std::string failure)
        : AnalyticsEvent("adViewed", {{"adSource", std::move(ad)}, {"adFailed", std::move(failure)}}) {}
};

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
