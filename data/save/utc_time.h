#pragma once

#include <optional>

#include "schema/google/protobuf/timestamp.h"
#include "schema/save/utc_offset.h"

namespace Velmora {

// Moments that the game reckons in UTC, in records whose fields show the player's clock: beside them stands how far
// that clock was ahead. A record from before has no offset, and its times are read on today's clock.
//
//   saved.utcOffset = CurrentUtcOffset();
//   saved.since = StoreUtc(since);
//   ...
//   since = ReadUtc(saved.since, saved.utcOffset, otherwise);
UtcOffset CurrentUtcOffset();
Timestamp StoreUtc(DateTime utc);
DateTime ReadUtc(const std::optional<Timestamp>& stored, const std::optional<UtcOffset>& offset,
                 DateTime otherwise);

}  // namespace Velmora
