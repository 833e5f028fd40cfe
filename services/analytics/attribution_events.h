#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

// What advertisers want to know. Each is on its way to them as soon as it is made.
class IAttributionEvent : public AnalyticsEvent {
protected:
    // The tokens are settings, by the names of the events: content/services.yaml.
    IAttributionEvent(std::string name, std::vector<AnalyticsData> data);
};

struct AttributionLogin : IAttributionEvent {
    AttributionLogin(const std::string& playerId, bool success)
        : IAttributionEvent("af_login", {{"af_content_id", playerId}, {"af_success", success}}) {}
};

}  // namespace Velmora
