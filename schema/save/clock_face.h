#pragma once

#include "schema/google/protobuf/timestamp.h"

namespace Velmora {

// For fields that hold the player's local time as the clock shows it, whatever the zone. ToDateTime reads them.
inline Timestamp ClockFaceOf(DateTime local) {
    return Timestamp::FromDateTime(local.WithKind(DateTimeKind::Utc));
}

}  // namespace Velmora
