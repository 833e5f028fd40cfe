#pragma once

#include "core/analytics/analytics_event.h"

namespace Velmora {

// What advertisers want to know. Each is on its way to them as soon as it is made.
class IAttributionEvent : public IAnalyticsEvent {
public:
    std::string Name() const override { return name; }
    const std::vector<AnalyticsData>& Data() const override { return data; }

protected:
    // The tokens are settings, by the names of the events: content/services.yaml.
    IAttributionEvent(std::string name, std::vector<AnalyticsData> data);

private:
    const std::string name;
    const std::vector<AnalyticsData> data;
};

struct AttributionLogin : IAttributionEvent {
    AttributionLogin(const std::string& playerId, bool success)
        : IAttributionEvent("af_login", {{"af_content_id", playerId}, {"af_success", success}}) {}
};

}  // namespace Velmora
