#pragma once

#include "store/shop/shop_item.h"

namespace Velmora {

// Whether all of them hold for the player of the running store. Evaluating a duration may start its item's
// recurring window anew, so a duration goes first in a list that also asks about that window's purchases.
bool ValidateRequirements(const ShopRequirements& requirements, int shopId, DateTime now);

}  // namespace Velmora
