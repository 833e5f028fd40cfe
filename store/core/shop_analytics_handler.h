#pragma once

#include "store/shop/shop_connector.h"

namespace Velmora {

// The store core gives one to its shop module at every boot.
class ShopAnalyticsHandler : public IShopAnalytics {
public:
    void PurchaseMessage(const IShopItem& item, const std::string& origin) override;
    void PurchaseFailed(const IShopItem& item, const std::string& reason) override;
    void SendAnalyticsFirstShopInteraction() override;
    void SendAnalyticsPageVisited(const std::string& page) override;
};

}  // namespace Velmora
