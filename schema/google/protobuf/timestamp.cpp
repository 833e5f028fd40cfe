#include "schema/google/protobuf/timestamp.h"

#include "engine/base/error.h"

namespace Velmora {

constexpr std::int64_t secondsUntil1970 = 62'135'596'800;
constexpr std::int64_t secondsOfCalendar = 315'537'897'600;
constexpr int nanosPerTick = 100;

Timestamp Timestamp::FromDateTime(DateTime time) {
    const std::int64_t ticks = time.ToUtc().Ticks();
    Timestamp result;
    result.seconds = ticks / TimeSpan::ticksPerSecond - secondsUntil1970;
    result.nanos = static_cast<std::int32_t>(ticks % TimeSpan::ticksPerSecond) * nanosPerTick;
    return result;
}

DateTime Timestamp::ToDateTime() const {
    if (seconds < -secondsUntil1970 || seconds >= secondsOfCalendar - secondsUntil1970 || nanos < 0 ||
        nanos >= TimeSpan::ticksPerSecond * nanosPerTick) {
        throw ArgumentError("The timestamp lies outside the calendar");
    }
    return DateTime((seconds + secondsUntil1970) * TimeSpan::ticksPerSecond + nanos / nanosPerTick,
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
