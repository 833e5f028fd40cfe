/*
 * Converts between ticks, counted from the year 1, and seconds from 1970 with nanoseconds.
 */
#include "schema/google/protobuf/timestamp.h"

#include "engine/base/error.h"

namespace Velmora {

constexpr std::int64_t SecondsUntil1970 = 62'135'596'800;
// 3,652,059 days of 86,400 seconds, up to the end of the year 9999.
constexpr std::int64_t SecondsOfCalendar = 315'537'897'600;
constexpr int NanosPerTick = 100;

Timestamp Timestamp::FromDateTime(DateTime time) {
    const std::int64_t ticks = time.ToUtc().Ticks();
    Timestamp result;
    result.seconds = ticks / TimeSpan::ticksPerSecond - SecondsUntil1970;
    // Never negative, even before 1970: half a second earlier gives seconds -1 and nanos
    // 500,000,000.
    result.nanos = static_cast<std::int32_t>(ticks % TimeSpan::ticksPerSecond) * NanosPerTick;
    return result;
}

DateTime Timestamp::ToDateTime() const {
    if (seconds < -SecondsUntil1970 || seconds >= SecondsOfCalendar - SecondsUntil1970 || nanos < 0 ||
        nanos >= TimeSpan::ticksPerSecond * NanosPerTick) {
        throw ArgumentError("The timestamp lies outside the calendar");
    }
    // Nanoseconds below a whole tick are dropped: 250 become 2 ticks.
    return DateTime((seconds + SecondsUntil1970) * TimeSpan::ticksPerSecond + nanos / NanosPerTick,
                    DateTimeKind::Utc);
}

DateTime ToDateTime(const std::optional<Timestamp>& stored, DateTime otherwise) {
    try {
        return stored ? stored->ToDateTime() : otherwise;
    } catch (const ArgumentError&) {
        return otherwise;
    }
}

}  // namespace Velmora
