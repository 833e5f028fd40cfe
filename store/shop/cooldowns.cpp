/*
 * Gives the time an item must still wait once the free claims of its cooldown mode are used up.
 */
#include "store/shop/cooldowns.h"

#include "store/database/store_records.h"
#include "store/shop/shop_module.h"

namespace Velmora {
namespace {

constexpr int CLAIMED_ONCE = 1;
constexpr int CLAIMED_TWICE = 2;

int FreeClaimsOf(CooldownMode mode) {
    switch (mode) {
        case CooldownMode::FreeClaim:
        case CooldownMode::AdClaim:
            return CLAIMED_ONCE;
        case CooldownMode::AdAfterFreeClaim:
            return CLAIMED_TWICE;
        default:
            return 0;
    }
}

}  // namespace

TimeSpan RemainingCooldown(const StoreItemRow& item, const PlayerShopData& data, DateTime serverTime) {
    // This view already treats an ended recurring window as renewed, with no claims, so the wait
    // ends with it.
    const PlayerShopItemData record = data.GetPlayerShopItemData(item.ShopId(), item, serverTime);
    const CooldownMode mode = item.GetCooldownMode();
    if (mode == CooldownMode::None || record.currentFreePurchaseWindowCount < FreeClaimsOf(mode)) return {};
    const auto requirement = item.TryGetDurationRequirement();
    if (!requirement) return {};
    const TimeSpan passed =
        serverTime - PlayerShopData::ConvertTimestampDateTime(record.firstPurchaseTimestamp);
    // With two claims allowed and a duration of 24 hours, claims at 8:00 and 10:00 leave 22 hours
    // to wait, since time runs from the first. Once the duration has passed, max gives zero
    // instead of a negative span.
    return std::max(TimeSpan(), requirement->GetDuration() - passed);
}

TimeSpan RemainingCooldown(const StoreItemRow& item) {
    const ShopModule* shop = ShopModule::Running();
    if (!shop || !shop->GetPlayerShopData()) return {};
    return RemainingCooldown(item, *shop->GetPlayerShopData(), shop->GetServerTime());
}

}  // namespace Velmora
