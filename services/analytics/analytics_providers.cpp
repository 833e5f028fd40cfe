/*
 * Splits analytics events between two providers by their type. The collector starts its client
 * when it receives the player's id, then converts and forwards ordinary events, while the
 * attribution provider accepts the rest without sending anything. Both use the same test, so an
 * event is claimed by exactly one of them.
 */
#include "services/analytics/analytics_providers.h"

#include "engine/device/outside_services.h"
#include "services/analytics/attribution_events.h"
#include "services/settings/service_settings.h"

namespace Velmora {

namespace {

constexpr double SDK_START_DELAY_SECONDS = 60;

// The pointer form of dynamic_cast yields null for other events instead of throwing, and null
// converts to false.
bool IsForAdvertisers(const IAnalyticsEvent& event) {
    return dynamic_cast<const IAttributionEvent*>(&event);
}

// Reduces the content to the types the client takes: whole numbers and floats are widened, other
// arithmetic values and the empty state pass unchanged, and whatever remains is sent as text.
AnalyticsValue ClientValue(const AnalyticsData& data) {
    return std::visit(
        [&]<class T>(const T& value) -> AnalyticsValue {
            // The two widening cases must precede the general arithmetic one, which would match
            // them too.
            if constexpr (std::is_same_v<T, std::int32_t>)
                return static_cast<std::int64_t>(value);
            else if constexpr (std::is_same_v<T, float>)
                return static_cast<double>(value);
            else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::monostate>)
                return value;
            else
                return data.ValueText();
        },
        data.Value());
}

}  // namespace

void CollectorAnalyticsServiceProvider::SetTrackingId(const std::string& playerId) {
    AnalyticsClient& client = AnalyticsClient::Current();
    client.AskWhetherConsentIsRequired([](bool isRequired) {
        // Fetches the client again rather than capturing the local reference, so the callback does
        // not depend on this function still running.
        if (isRequired) AnalyticsClient::Current().SetConsent(false, false);
    });
    client.Start({.environmentKey = ServiceSetting("analytics", "liveKey"),
                  .collectAddress = ServiceSetting("analytics", "collectAddress"),
                  .engageAddress = ServiceSetting("analytics", "engageAddress"),
                  .uploadStartDelay = SDK_START_DELAY_SECONDS},
                 playerId);
    // Goes straight to the client, so it bypasses the service's queue and carries no super
    // parameters.
    client.Send({"gameStarted", {{"clientVersion", client.Version()}}}, false);
}

bool CollectorAnalyticsServiceProvider::Process(const IAnalyticsEvent& event,
                                                const std::vector<AnalyticsData>& parameters) {
    // Returning false leaves the event to the attribution provider.
    if (IsForAdvertisers(event)) return false;
    AnalyticsRecord record{event.Name()};
    for (const AnalyticsData& data : parameters)
        record.parameters.emplace_back(data.Key(), ClientValue(data));
    AnalyticsClient::Current().Send(record, event.DispatchImmediately());
    return true;
}

bool AttributionAnalyticsServiceProvider::Process(const IAnalyticsEvent& event,
                                                  const std::vector<AnalyticsData>&) {
    // The true result keeps AnalyticsService from logging the event as unprocessed.
    return IsForAdvertisers(event);
}

}  // namespace Velmora
