#pragma once

#include <cstdint>

namespace Velmora {

struct ShopSoftCurrencyExchangeItem;

// Discount in percent of an offer whose full price is so many times its price. Factors up to 1, among them
// the 0 of a row that names none, are no discount.
float PercentOff(float fullPriceFactor);

// What a pack of soft currency is worth to a player whose cities earn so much rent per hour.
std::uint64_t SoftCurrencyAmount(const ShopSoftCurrencyExchangeItem& pack, float rentPerHour);

}  // namespace Velmora
