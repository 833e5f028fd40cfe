#include "services/analytics/attribution_events.h"

#include "engine/device/outside_services.h"
#include "services/settings/service_settings.h"

namespace Velmora {

IAttributionEvent::IAttributionEvent(std::string name, std::vector<AnalyticsData> data)
    : AnalyticsEvent(std::move(name), std::move(data)) {
    AttributionClient::Current().Track(ServiceSetting("attribution", Name()));
}

}  // namespace Velmora
