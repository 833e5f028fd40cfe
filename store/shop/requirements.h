#pragma once

#include "store/database/shop_item.h"

namespace Velmora {

// Whether all of them hold for the player of the running store.
bool ValidateRequirements(const ShopRequirements& requirements, int shopId, DateTime now);

}  // namespace Velmora
