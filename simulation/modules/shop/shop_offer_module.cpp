/*
 * Turns prices into text and adds up the currencies in an offer's content. The full price goes
 * through the same currency formatting as a plain one, and promotions and gifts share CurrenciesIn
 * for their reward totals.
 */
#include "simulation/modules/shop/shop_offer_module.h"

#include <algorithm>

#include "core/analytics/analytics_message.h"
#include "core/util/currency_text.h"
#include "engine/base/format.h"
#include "messages/analytics_events.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

std::optional<std::string> ShopSimulationTools::TryLocalizeCurrencyString(float price,
                                                                          const StoreProduct& product) {
    return CurrencyText(price, product.currencyCode);
}

// A price of 5 with a factor of 2 is written as 10; factors below 1 count as 1, which leaves the
// price as it is.
std::optional<std::string> ShopSimulationTools::TryLocalizeFullPrice(const std::string& offerId,
                                                                     const StoreProduct& product,
                                                                     float fullCostFactor) {
    // A row may name no factor.
    const float fullPrice = static_cast<float>(product.Price()) * std::max(fullCostFactor, 1.0f);
    auto text = TryLocalizeCurrencyString(fullPrice, product);
    // The failure is reported and still returned as empty, so the caller must choose a fallback,
    // as LocalizedOriginalPriceString does.
    if (!text) {
        AnalyticsMessage::Send(std::make_shared<AnalyticsCurrencyLocalizationError>(
            Format("No culture matches {0} with the currency \"{1}\" ({2})", offerId, product.currencyCode,
                   product.title)));
    }
    return text;
}

// Entries of 50 hard and 200 soft plus an exchange item now worth 1000 give hard 50 and soft 1200.
// An entry that is none of these adds nothing.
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
