#include "services/analytics/attribution_events.h"

#include "core/analytics/analytics_message.h"
#include "engine/device/outside_services.h"
#include "services/settings/service_settings.h"

namespace Velmora {

IAttributionEvent::IAttributionEvent(std::string name, std::vector<AnalyticsData> data)
    : AnalyticsEvent(std::move(name), std::move(data)) {
    AttributionClient::Current().Track(ServiceSetting("attribution", Name()));
}

IAttributionEvent::IAttributionEvent(const Token& token) : AnalyticsEvent(token.text, {}) {
    AttributionClient::Current().Track(token.text);
}

void AttributionEpisodeComplete::DispatchAttributionEpisodeCompleteEvent(int episode) {
    if (episode != 1 && episode != 2 && episode != 4) return;
    const std::string token = ServiceSetting("attribution", "episode" + std::to_string(episode));
    AnalyticsMessage::Send(std::make_shared<AttributionEpisodeComplete>(token));
}

}  // namespace Velmora
