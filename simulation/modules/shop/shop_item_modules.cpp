/*
 * Computes the discount and card count of a shop item and the currencies in a free gift.
 */
#include "simulation/modules/shop/shop_item_modules.h"

#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

float ShopItemModule::PercentOff() const {
    // The qualifier is needed, since the member of the same name hides the free function.
    return Velmora::PercentOff(NonPromoFullCostFactor());
}

std::uint32_t ShopItemModule::GetCardCount() const {
    std::uint32_t count = 0;
    for (const auto& row : PackedContent()) {
        const auto pack = packedContentCardPackModules.find(row->CardUniqueIdT());
        // Entries that are not known packs, such as currencies, are skipped, so the count is 0
        // until the pack map is filled.
        if (pack != packedContentCardPackModules.end()) count += pack->second->GetBaseCardCount();
    }
    return count;
}

ShopCurrencies ShopFreeTimedItemModule::GetRewards(const ShopExchangeRates& rates) const {
    return rates.CurrenciesIn(Owner().Require<RewardModule>().GetPackedContent());
}

}  // namespace Velmora
