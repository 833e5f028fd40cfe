#include "simulation/modules/shop/shop_item_modules.h"

#include <algorithm>

#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

float ShopItemModule::PercentOff() const {
    return Velmora::PercentOff(NonPromoFullCostFactor());
}

std::uint32_t ShopItemModule::GetCardCount() const {
    std::uint32_t count = 0;
    for (const auto& row : PackedContent()) {
        const auto pack = packedContentCardPackModules.find(row->CardUniqueIdT());
        if (pack != packedContentCardPackModules.end()) count += pack->second->GetBaseCardCount();
    }
    return count;
}

ShopFreeTimedItemModule::Currencies ShopFreeTimedItemModule::GetRewards(
    const RewardModule& rewards, std::span<const ShopSoftCurrencyExchangeItemModule* const> exchanges,
    std::span<const float> rentPerHourOfCities) const {
    Currencies sum;
    for (const Reward& reward : rewards.Rewards()) {
        if (reward.id == ConstsFilter::ResourceHardCurrency) {
            sum.hard += reward.value;
        } else if (reward.id == ConstsFilter::ResourceSoftCurrency) {
            sum.soft += reward.value;
        } else if (const auto exchange = std::ranges::find(exchanges, reward.id,
                                                           &ShopSoftCurrencyExchangeItemModule::GetUniqueId);
                   exchange != exchanges.end()) {
            sum.soft += (*exchange)->GetSoftCurrencyAmount(rentPerHourOfCities);
        }
    }
    return sum;
}

}  // namespace Velmora
