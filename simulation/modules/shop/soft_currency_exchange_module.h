#pragma once

#include <cstdint>
#include <numeric>
#include <span>

#include "core/ids/consts_filter.h"
#include "schema/database/shop_soft_currency_exchange_item.h"
#include "schema/rows/prices.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/shop/shop_offer_module.h"

namespace Velmora {

// Coins for gems, or for an ad: the more the player's cities earn, the more of them.
class ShopSoftCurrencyExchangeItemModule final : public ShopOfferModule<ShopSoftCurrencyExchangeItem> {
public:
    std::uint32_t Cost() const { return offer->cost; }
    ShopCurrencyType::Enum CurrencyType() const { return offer->currencyType; }

    std::uint64_t GetSoftCurrencyAmount(std::span<const float> rentPerHourOfCities) const {
        return SoftCurrencyAmount(
            *offer, std::accumulate(rentPerHourOfCities.begin(), rentPerHourOfCities.end(), 0.0f));
    }
    // The amount in the form in which other offers list what they hold.
    TableRows<PackedContent> GetSoftCurrencyPackedContent(std::uint64_t amount) const {
        return {std::make_shared<PackedContent>(Owner().ContentId().RawValue(),
                                                ConstsFilter::ResourceSoftCurrency.RawValue(), amount)};
    }
};

}  // namespace Velmora
