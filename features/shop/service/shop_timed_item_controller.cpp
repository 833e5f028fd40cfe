/*
 * Keeps the state of timed items in one map per container, which is the current city or, for two
 * fixed ids, a container that all cities share. Lookups by id leave the choice to ItemsFor, so the
 * context must be set before items of a city are touched.
 */
#include "features/shop/service/shop_timed_item_controller.h"

namespace Velmora {
namespace {

UniqueId GlobalContainerId() {
    return UniqueId::Create<Tags::Global>();
}

bool IsSharedByCities(const UniqueId& id) {
    return id.RawValue() == "ShopFreeTimedItem_FreeDiamonds" ||
           id.RawValue() == "ShopFreeTimedItem_FreeCurrency";
}

}  // namespace

ShopTimedItemController::Items& ShopTimedItemController::ItemsFor(const UniqueId& id) {
    // A container that doesn't exist yet is created empty, even by a mere lookup.
    return shopTimedItemsPerCity[IsSharedByCities(id) ? GlobalContainerId() : context];
}

ShopTimedItemData* ShopTimedItemController::TryGetShopTimedItem(const UniqueId& id) {
    Items& items = ItemsFor(id);
    return items.contains(id) ? &items.at(id) : nullptr;
}

ShopTimedItemData& ShopTimedItemController::GetOrAdd(const UniqueId& id) {
    const auto [item, isNew] = ItemsFor(id).try_emplace(id);
    if (isNew) item->second.timer->SetCountdownDuration(0);
    return item->second;
}

ShopTimedItemController::Items ShopTimedItemController::GetShopTimedItemsCopy() {
    Items merged = shopTimedItemsPerCity[GlobalContainerId()];
    for (const auto& item : shopTimedItemsPerCity[context]) merged.insert(item);
    return merged;
}

UniqueId ShopTimedItemController::GetVideoAdId(const UniqueId& packId) const {
    // The city is part of a free pack's ad id, which keeps the packs of two cities apart;
    // GetPackId takes it out again.
    if (packId.Is(Tags::FreePack)) return UniqueId("Ad_" + context.RawValue() + "_" + packId.RawValue());
    return UniqueId::Create<Tags::Ad>(packId.RawValue());
}

UniqueId ShopTimedItemController::GetPackId(const UniqueId& adId) {
    return UniqueId::Remove(Tags::Ad, UniqueId::Remove(Tags::CityName, adId));
}

}  // namespace Velmora
