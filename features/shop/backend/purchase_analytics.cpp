/*
 * Reports one paid product twice: as an attribution purchase and as a transaction that also lists
 * the delivered goods with the receipt data. A store other than Apple's or Google's gets the
 * server name "fake".
 */
#include "features/shop/backend/purchase_analytics.h"

#include <nlohmann/json.hpp>

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "messages/analytics_events.h"
#include "schema/database/packed_content.h"
#include "services/analytics/attribution_events.h"

namespace Velmora {

void SendRealMoneyPurchaseAnalytics(const StoreProduct& product, const ShopContent& content) {
    std::string server =
        product.storeName == Consts::RECEIPT_STORE_APPLE ? Consts::APPLE_TRANSACTION_SERVER : "fake";
    std::string transaction = product.transactionId;
    std::string receipt = product.receipt;
    if (product.storeName == Consts::RECEIPT_STORE_GOOGLE) {
        server = Consts::GOOGLE_TRANSACTION_SERVER;
        // With exceptions turned off, malformed text parses to a discarded value, for which
        // contains is false. Both fields then come out empty and the two messages are still sent.
        const auto payload = nlohmann::json::parse(product.receipt, nullptr, false);
        const auto text = [&](const char* field) {
            return payload.contains(field) && payload[field].is_string() ? payload[field].get<std::string>()
                                                                         : "";
        };
        // This replaces the product's transaction id, so for Google the attribution message below
        // carries the signature too.
        transaction = text("signature");
        receipt = text("json");
    }
    std::vector<std::pair<UniqueId, std::uint32_t>> received;
    for (const auto& entry : content)
        received.emplace_back(entry->CardUniqueIdT(), static_cast<std::uint32_t>(entry->quantity));

    AnalyticsMessage::Send(
        std::make_shared<AttributionPurchase>(transaction, product.currencyCode, product.Price(), 1, true));
    AnalyticsMessage::Send(std::make_shared<AnalyticsTransaction>(
        UniqueId(product.id), product.currencyCode, product.Price(), received, server, transaction, receipt));
}

}  // namespace Velmora
