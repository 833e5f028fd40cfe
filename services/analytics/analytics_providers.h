#pragma once

#include "services/analytics/analytics_service.h"

namespace Velmora {

// Hands every event but those for advertisers to the device's AnalyticsClient.
class CollectorAnalyticsServiceProvider : public AnalyticsServiceProvider {
public:
    bool UseSuperParameters() const override { return true; }
    void SetTrackingId(const std::string& playerId) override;
    bool Process(const IAnalyticsEvent& event, const std::vector<AnalyticsData>& parameters) override;
};

// Attribution events are tracked when they are made, so this only claims them.
class AttributionAnalyticsServiceProvider : public AnalyticsServiceProvider {
public:
    int Priority() const override { return 1; }
    bool Process(const IAnalyticsEvent& event, const std::vector<AnalyticsData>&) override;
};

}  // namespace Velmora
