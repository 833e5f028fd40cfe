/*
 * Converts between DateTime, the device's UTC clock and Unix seconds, and finds where a day or
 * week starts.
 */
#include "spare/store/framework/time/time_utils.h"

namespace Velmora {

DateTime TimeUtils::DeviceUtcNow() {
    return DateTime(Application::Current().GetClock().UtcTicks(), DateTimeKind::Utc);
}

DateTime TimeUtils::YearOfReference() {
    return DateTime::FromUnixSeconds(0);
}

double TimeUtils::ToUnixTime(DateTime time) {
    // Floor rounds towards the past before the reference too: -0.5 becomes -1.
    return std::floor((time - YearOfReference()).TotalSeconds());
}

DateTime TimeUtils::FromUnixTime(double time) {
    return YearOfReference() + TimeSpan::FromSeconds(time);
}

DateTime DateTimeExtensions::StartOfWeek(DateTime time, DayOfWeek startOfWeek) {
    // Adding 7 avoids a negative remainder: day 0 with a week from day 1 goes (0 - 1 + 7) % 7 = 6
    // days back.
    const int days = (static_cast<int>(time.DayOfWeek()) - static_cast<int>(startOfWeek) + 7) % 7;
    return time.Date().AddDays(-days);
}

DateTime DateTimeExtensions::StartOfDay(DateTime time) {
    return time.Date().WithKind(DateTimeKind::Unspecified);
}

}  // namespace Velmora
