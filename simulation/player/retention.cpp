#include "simulation/player/retention.h"

#include "core/analytics/analytics_message.h"
#include "core/time/time_service.h"
#include "engine/files/preferences.h"
#include "services/analytics/attribution_events.h"

namespace Velmora {
namespace {

template <class TEvent>
void SendOnce(Preferences& preferences, std::string_view key, bool isDue) {
    const bool wasSent = preferences.GetInt(key) == 1;
    if (isDue && !wasSent) AnalyticsMessage::Send(std::make_shared<TEvent>());
    preferences.SetInt(key, isDue || wasSent);
}

}  // namespace

void CheckRetention() {
    constexpr std::string_view firstStartKey = "initialSessionDateTime";
    auto& preferences = Application::Current().Get<Preferences>();
    const DateTime now = TimeService::UtcNowTime();
    const DateTime firstStart = DateTime::Parse(preferences.GetText(firstStartKey)).value_or(now);
    preferences.SetText(firstStartKey, firstStart.ToString("o"));

    const double hours = (now - firstStart).TotalHours();
    SendOnce<AttributionEarlyDay>(preferences, "OneHourEvent", hours > 1);
    SendOnce<AttributionLateDay>(preferences, "eighTenHourSessionEvent", hours > 18);
    SendOnce<AttributionRetentionDay>(preferences, "twentyFourHourSessionEvent", hours > 24);
    preferences.Save();
}

}  // namespace Velmora
