/*
 * Holds the goods and three prices of one auction lot as a plain value, with a currency check for
 * bids and a text form.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/ids/unique_id.h"
#include "engine/base/format.h"
#include "simulation/player/wallet.h"

namespace Velmora {

// What a room offers: copies of a property card, and their prices.
struct AuctionContent {
    UniqueId id;
    std::uint64_t quantity = 0;
    Currency minimumPrice;
    Currency contentPrice;
    Currency buyoutPrice;

    // Only the type is compared, not the amount. With minimum and content price in one currency
    // and buyout in another, both types pass and a third is refused.
    bool CanCurrencyBeUsed(CurrencyType::Enum type) const {
        return type == minimumPrice.type || type == contentPrice.type || type == buyoutPrice.type;
    }
};

inline std::string ToString(const AuctionContent& content) {
    return "{" +
           Format("id:{0}, quantity:{1}, Min:{2}, Value:{3}, Buyout:{4}", content.id, content.quantity,
                  content.minimumPrice, content.contentPrice, content.buyoutPrice) +
           "}";
}

}  // namespace Velmora
