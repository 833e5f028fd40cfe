/*
 * Turns UTC moments into what the player's clock shows by adding the current offset, and back by
 * subtracting the stored one.
 */
#include "data/save/utc_time.h"

#include <algorithm>

#include "core/time/time_service.h"
#include "schema/save/clock_face.h"

namespace Velmora {

namespace {

// The first moment of the calendar stands for "never", on every clock.
DateTime Shift(DateTime time, std::int64_t seconds) {
    if (time == DateTime::Min()) return time;
    const std::int64_t ticks = time.Ticks() + seconds * TimeSpan::ticksPerSecond;
    // Near either end of the calendar the shift could leave its range, so it stops at the limit.
    return DateTime(std::clamp<std::int64_t>(ticks, 0, DateTime::Max().Ticks()), DateTimeKind::Utc);
}

}  // namespace

UtcOffset CurrentUtcOffset() {
    UtcOffset offset;
    offset.seconds =
        static_cast<std::int32_t>((TimeService::CurrentTime() - TimeService::UtcNowTime()).TotalSeconds());
    return offset;
}

Timestamp StoreUtc(DateTime utc) {
    return ClockFaceOf(Shift(utc, CurrentUtcOffset().seconds));
}

DateTime ReadUtc(const std::optional<Timestamp>& stored, const std::optional<UtcOffset>& offset,
                 DateTime otherwise) {
    if (!stored) return otherwise;
    // Undoes StoreUtc: 14:00 with an offset of 7200 seconds gives 12:00 UTC.
    return Shift(ToDateTime(stored, otherwise), -offset.value_or(CurrentUtcOffset()).seconds);
}

}  // namespace Velmora
