/*
 * Reports events to the attribution client at the moment they are constructed, not when the
 * analytics queue gets to them. The constructors differ in where the tracked token comes from and
 * in whether revenue goes with it.
 */
#include "services/analytics/attribution_events.h"

#include "core/analytics/analytics_message.h"
#include "engine/device/outside_services.h"
#include "services/settings/service_settings.h"

namespace Velmora {

namespace {

// An empty currency counts as US dollars.
std::string CurrencyOrDefault(const std::string& currency) {
    return currency.empty() ? "USD" : currency;
}

}  // namespace

// Constructing the event is what tracks it, so building one twice reports it twice. Name() is used
// because the name parameter has already been moved into the base.
IAttributionEvent::IAttributionEvent(std::string name, std::vector<AnalyticsData> data)
    : AnalyticsEvent(std::move(name), std::move(data)) {
    AttributionClient::Current().Track(ServiceSetting("attribution", Name()));
}

// Takes a token that is already resolved, so no setting is looked up.
IAttributionEvent::IAttributionEvent(const Token& token) : AnalyticsEvent(token.text, {}) {
    AttributionClient::Current().Track(token.text);
}

IAttributionEvent::IAttributionEvent(std::string name, std::vector<AnalyticsData> data,
                                     const AttributionClient::Revenue& revenue)
    : AnalyticsEvent(std::move(name), std::move(data)) {
    AttributionClient::Current().Track(ServiceSetting("attribution", Name()), revenue);
}

// The currency default is applied to both the data and the revenue, so the two agree. A
// transaction "A17" is passed on as "transaction_A17".
AttributionPurchase::AttributionPurchase(const std::string& transactionId, const std::string& currency,
                                         double revenue, int quantity, bool success)
    : IAttributionEvent("af_purchase",
                        {{"af_content_id", transactionId},
                         {"af_success", success},
                         {"af_currency", CurrencyOrDefault(currency)},
                         {"af_revenue", ToText(revenue)},
                         {"af_quantity", quantity}},
                        {revenue, CurrencyOrDefault(currency), "transaction_" + transactionId}) {}

void AttributionEpisodeComplete::DispatchAttributionEpisodeCompleteEvent(int episode) {
    // Episodes other than these, such as 3, send nothing.
    if (episode != 1 && episode != 2 && episode != 4) return;
    // Episode 4 reads the setting "episode4".
    const std::string token = ServiceSetting("attribution", "episode" + std::to_string(episode));
    AnalyticsMessage::Send(std::make_shared<AttributionEpisodeComplete>(token));
}

}  // namespace Velmora
