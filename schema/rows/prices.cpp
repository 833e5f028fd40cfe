#include "schema/rows/prices.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/util/decimal.h"
#include "schema/database/shop_soft_currency_exchange_item.h"

namespace Velmora {

// A factor written as 0.1 in a table must count as exactly 0.1, although no float is: seven significant
// digits give back what was written.
static Decimal AsWritten(float value) {
    const std::string text = fmt::format("{:.6e}", value);  // -1.234568e+03
    const std::size_t exponent = text.find('e');
    return Decimal(std::string_view(text).substr(0, exponent)) *
           Decimal::PowerOfTen(std::atoi(text.c_str() + exponent + 1));
}

float PercentOff(float fullPriceFactor) {
    return fullPriceFactor > 1 ? (1 - 1 / fullPriceFactor) * 100 : 0;
}

std::uint64_t SoftCurrencyAmount(const ShopSoftCurrencyExchangeItem& pack, float rentPerHour) {
    if (!(rentPerHour > 0) || !(pack.rentPerHourFactor > 0)) return pack.minSoftCurrency;
    const Decimal interval = std::max<std::uint32_t>(pack.roundingInterval, 1);
    const Decimal worth = AsWritten(rentPerHour) * AsWritten(pack.rentPerHourFactor);
    const std::string amount = ExcelFunctions::CEILING(worth, interval).ToString();
    std::uint64_t number = 0;
    std::from_chars(amount.data(), amount.data() + amount.size(), number);
    return std::max<std::uint64_t>(number, pack.minSoftCurrency);
}

}  // namespace Velmora
