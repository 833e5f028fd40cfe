/*
 * Sends retention events based on the hours since the first start, and keeps that start and a flag
 * for each event in the preferences so that none is repeated in later runs.
 */
#include "simulation/player/retention.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/time/time_service.h"
#include "engine/files/preferences.h"
#include "services/analytics/attribution_events.h"

namespace Velmora {
namespace {

template <class TEvent>
void SendOnce(Preferences& preferences, std::string_view key, bool isDue) {
    const bool wasSent = preferences.GetInt(key) == 1;
    if (isDue && !wasSent) AnalyticsMessage::Send(std::make_shared<TEvent>());
    // Stores 0 until the event is due. Once it is 1 it stays 1, even if the clock is set back and
    // isDue turns false.
    preferences.SetInt(key, isDue || wasSent);
}

}  // namespace

void CheckRetention() {
    auto& preferences = Application::Current().Get<Preferences>();
    const DateTime now = TimeService::UtcNowTime();
    // On the first start, or if the text can't be parsed, now is used and the hours come out as 0.
    const DateTime firstStart =
        DateTime::Parse(preferences.GetText(Consts::INITIAL_SESSION_DATE_TIME)).value_or(now);
    preferences.SetText(Consts::INITIAL_SESSION_DATE_TIME, firstStart.ToString("o"));

    const double hours = (now - firstStart).TotalHours();
    // The tests are independent, so a return after a long absence can send several events at once.
    SendOnce<AttributionEarlyDay>(preferences, Consts::ONE_HOUR_EVENT_KEY,
                                  hours > Consts::ONE_HOUR_EARLY_DAY_SESSION_TIME);
    SendOnce<AttributionLateDay>(preferences, Consts::EIGHT_TEEN_HOUR_EVENT_KEY,
                                 hours > Consts::EIGHTEEN_HOUR_LATE_DAY_SESSION_TIME);
    SendOnce<AttributionRetentionDay>(preferences, Consts::TWENTY_FOUR_HOUR_EVENT_KEY,
                                      hours > Consts::TWENTY_FOUR_HOUR_RETENTION_DAY_SESSION_TIME);
    preferences.Save();
}

}  // namespace Velmora
