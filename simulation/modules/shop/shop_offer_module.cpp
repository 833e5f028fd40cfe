#include "simulation/modules/shop/shop_offer_module.h"

#include <algorithm>
#include <string_view>

#include "core/analytics/analytics_message.h"
#include "engine/base/format.h"
#include "messages/analytics_events.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

namespace {

struct CurrencyFormat {
    std::string_view code;
    std::string_view format;
    bool hasDecimalComma = false;  // and points between the thousands
};

constexpr CurrencyFormat currencyFormats[] = {
    {"USD", "${0:N2}"},    {"EUR", "{0:N2} €", true},   {"GBP", "£{0:N2}"}, {"CAD", "${0:N2}"},
    {"AUD", "${0:N2}"},    {"NZD", "${0:N2}"},          {"MXN", "${0:N2}"}, {"BRL", "R$ {0:N2}", true},
    {"CHF", "CHF {0:N2}"}, {"DKK", "{0:N2} kr.", true}, {"JPY", "¥{0:N0}"}, {"CNY", "¥{0:N2}"},
};

}  // namespace

std::optional<std::string> ShopSimulationTools::TryLocalizeCurrencyString(float price,
                                                                          const StoreProduct& product) {
    const auto found = std::ranges::find(currencyFormats, product.currencyCode, &CurrencyFormat::code);
    if (found == std::end(currencyFormats)) return std::nullopt;
    std::string text = Format(found->format, price);
    if (!found->hasDecimalComma) return text;
    const std::size_t lastDigit = text.find_last_of("0123456789");
    for (std::size_t i = 0; i < lastDigit; ++i) {
        if (text[i] == '.' || text[i] == ',') text[i] = text[i] == '.' ? ',' : '.';
    }
    return text;
}

std::optional<std::string> ShopSimulationTools::TryLocalizeFullPrice(const std::string& offerId,
                                                                     const StoreProduct& product,
                                                                     float fullCostFactor) {
    auto text = TryLocalizeCurrencyString(static_cast<float>(product.Price()) * fullCostFactor, product);
    if (!text) {
        AnalyticsMessage::Send(std::make_shared<AnalyticsCurrencyLocalizationError>(
            Format("No culture matches {0} with the currency \"{1}\" ({2})", offerId, product.currencyCode,
                   product.title)));
    }
    return text;
}

ShopCurrencies ShopExchangeRates::CurrenciesIn(const TableRows<PackedContent>& content) const {
    ShopCurrencies sum;
    for (const auto& entry : content) {
        const UniqueId id = entry->CardUniqueIdT();
        const auto exchange = std::ranges::find_if(
            exchangeModules, [&](const auto& each) { return each->GetUniqueId() == id; });
        if (id == ConstsFilter::ResourceHardCurrency) {
            sum.hard += entry->quantity;
        } else if (id == ConstsFilter::ResourceSoftCurrency) {
            sum.soft += entry->quantity;
        } else if (exchange != exchangeModules.end()) {
            sum.soft += (*exchange)->GetSoftCurrencyAmount(citiesRentPerHour);
        }
    }
    return sum;
}

}  // namespace Velmora
