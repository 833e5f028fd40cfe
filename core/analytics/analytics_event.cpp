#include "core/analytics/analytics_event.h"

namespace Velmora {

namespace {

AnalyticsSender& TheSender() {
    static AnalyticsSender sender;
    return sender;
}

}  // namespace

AnalyticsGameError::AnalyticsGameError(ErrorCode code, std::string details)
    : data{{"gameErrorCode", static_cast<std::int32_t>(code)}, {"gameErrorDetails", std::move(details)}} {}

void SetAnalyticsSender(AnalyticsSender sender) {
    TheSender() = std::move(sender);
}

void SendToAnalytics(std::shared_ptr<const IAnalyticsEvent> event) {
    if (TheSender()) TheSender()(std::move(event));
}

}  // namespace Velmora
