#pragma once

#include "core/analytics/analytics_event.h"
#include "engine/device/outside_services.h"

namespace Velmora {

// What advertisers want to know. Each is on its way to them as soon as it is made.
class IAttributionEvent : public AnalyticsEvent {
protected:
    // The tokens are settings, by the names of the events: content/services.yaml.
    IAttributionEvent(std::string name, std::vector<AnalyticsData> data);
    // An event that is named after its token.
    struct Token {
        std::string text;
    };
    explicit IAttributionEvent(const Token& token);
    IAttributionEvent(std::string name, std::vector<AnalyticsData> data,
                      const AttributionClient::Revenue& revenue);
};

struct AttributionLogin : IAttributionEvent {
    AttributionLogin(const std::string& playerId, bool success)
        : IAttributionEvent("af_login", {{"af_content_id", playerId}, {"af_success", success}}) {}
};

// The player came back after 1, 18 and 24 hours.
struct AttributionEarlyDay : IAttributionEvent {
    AttributionEarlyDay() : IAttributionEvent("af_early_day0", {}) {}
};
struct AttributionLateDay : IAttributionEvent {
    AttributionLateDay() : IAttributionEvent("af_late_day0", {}) {}
};
struct AttributionRetentionDay : IAttributionEvent {
    AttributionRetentionDay() : IAttributionEvent("af_retention_day1", {}) {}
};

struct AttributionViewAdd : IAttributionEvent {
    AttributionViewAdd() : IAttributionEvent("af_skad_firstadviewed", {}) {}
};

struct AttributionPurchase : IAttributionEvent {
    AttributionPurchase(const std::string& transactionId, const std::string& currency, double revenue,
                        int quantity, bool success);
};
// The player's first.
struct AttributionPurchaseRealMoney : IAttributionEvent {
    AttributionPurchaseRealMoney() : IAttributionEvent("af_skad_firstpurchase", {}) {}
};

struct AttributionEpisodeComplete : IAttributionEvent {
    // Only some episodes have a token; the others send nothing.
    static void DispatchAttributionEpisodeCompleteEvent(int episode);
    explicit AttributionEpisodeComplete(const std::string& token) : IAttributionEvent(Token{token}) {}
};

}  // namespace Velmora
