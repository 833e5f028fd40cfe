#pragma once

#include "core/time/time_elapsed_counter.h"
#include "data/save/protocol_app_save.h"
#include "features/shop/service/shop_timed_item_controller.h"
#include "messages/shop.h"
#include "schema/save/shop/shop_save.h"

namespace Velmora {

// What the shop remembers of the player.
struct ShopProgress {
    ShopTimedItemController timedItemController;
    std::shared_ptr<ShopDailyRotationTimers> dailyRotationItemLookup =
        std::make_shared<ShopDailyRotationTimers>();
    ShopTimedPromos timedPromoItemLookup;
    bool isFirstTransactionMade = false;
    int playTimeToConversion = 0;  // seconds played before the first purchase with real money
    TimeElapsedCounter playTimeToConversionCounter;  // runs until then, for developers
    // The device's store may bring one of these again, if the game ended before it was told of the delivery.
    std::vector<std::string> deliveredTransactions;
};

// Countdowns are stored as their ends, so they run on while the game doesn't.
class ShopAppSave : public ProtocolAppSave<ShopSave> {
public:
    void AddToSave(const ShopProgress& shop);
    void LoadTo(ShopProgress& shop) const;
};

}  // namespace Velmora
