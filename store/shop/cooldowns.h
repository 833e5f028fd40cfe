#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

class PlayerShopData;
struct StoreItemRow;

// An item whose free claims are used up waits for its duration, counted from the first claim.

TimeSpan RemainingCooldown(const StoreItemRow& item, const PlayerShopData& data,
                           DateTime serverTime);       // or zero
TimeSpan RemainingCooldown(const StoreItemRow& item);  // in the running store, now

inline bool IsInCooldown(const StoreItemRow& item, const PlayerShopData& data, DateTime serverTime) {
    return RemainingCooldown(item, data, serverTime) > TimeSpan();
}
inline bool IsInCooldown(const StoreItemRow& item) {
    return RemainingCooldown(item) > TimeSpan();
}

}  // namespace Velmora
