#pragma once

#include "messages/shop.h"

namespace Velmora {

// Tells analytics and attribution of a product that was just paid for.
void SendRealMoneyPurchaseAnalytics(const StoreProduct& product, const ShopContent& content);

}  // namespace Velmora
