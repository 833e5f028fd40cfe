#pragma once

#include "core/time/countdown_timer.h"
#include "engine/base/ordered_map.h"
#include "messages/shop_timers.h"

namespace Velmora {

struct ShopTimedItemData {
    std::shared_ptr<CountdownTimer> timer = std::make_shared<CountdownTimer>();
    ShopTimedItemStatus status = ShopTimedItemStatus::Available;
};

// Where the free items stand. Each city has its own free pack; the free gems and coins are shared by all.
class ShopTimedItemController {
public:
    using Items = OrderedMap<UniqueId, ShopTimedItemData>;

    OrderedMap<UniqueId, Items> shopTimedItemsPerCity;  // the shared ones lie under "Global"

    void SetContext(const UniqueId& city) { context = city; }
    void Clear() { shopTimedItemsPerCity.clear(); }

    ShopTimedItemData* TryGetShopTimedItem(const UniqueId& id);
    // An item that isn't known yet is available.
    ShopTimedItemData& GetOrAdd(const UniqueId& id);
    Items GetShopTimedItemsCopy();  // the shared ones, then those of the city

    UniqueId GetVideoAdId(const UniqueId& packId) const;
    static UniqueId GetPackId(const UniqueId& adId);

private:
    Items& ItemsFor(const UniqueId& id);

    UniqueId context;
};

}  // namespace Velmora
