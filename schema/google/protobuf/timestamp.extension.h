#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

struct Timestamp : TimestampFields {
    // The moment; a time of another kind than UTC is converted. Records that keep a local clock face give it
    // as UTC: FromDateTime(local.WithKind(DateTimeKind::Utc)).
    static Timestamp FromDateTime(DateTime time);

    // In UTC. Throws when the timestamp lies outside the calendar.
    DateTime ToDateTime() const;
};

// For records, which may lack the time or hold an impossible one.
DateTime ToDateTime(const std::optional<Timestamp>& stored, DateTime otherwise);

}  // namespace Velmora
