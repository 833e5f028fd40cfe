#include "services/analytics/attribution_events.h"

#include "engine/device/outside_services.h"
#include "services/settings/service_settings.h"

namespace Velmora {

IAttributionEvent::IAttributionEvent(std::string eventName, std::vector<AnalyticsData> eventData)
    : name(std::move(eventName)), data(std::move(eventData)) {
    AttributionClient::Current().Track(ServiceSetting("attribution", name));
}

}  // namespace Velmora
