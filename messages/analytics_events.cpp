/*
 * Builds the two events whose values have to be worked out first. The transaction gets its
 * platform name and its two products, one for what was paid and one for what was received, from
 * the helpers above it. The diagnostic event reads its session id and time from the running
 * application, so an Application must be current when either is built.
 */
#include "messages/analytics_events.h"

#include <cmath>

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/maths/random.h"

namespace Velmora {

namespace {

using Product = std::shared_ptr<const AnalyticsProduct>;

// The id is drawn when the object is made, so events that read the same object share one session
// id.
struct DiagnosticSession {
    std::string id = Random().Guid();
};

Product Received(const std::vector<std::pair<UniqueId, std::uint32_t>>& content) {
    auto product = std::make_shared<AnalyticsProduct>();
    for (const auto& [id, amount] : content) {
        const std::string& name = id.RawValue();
        // The type is what stands before the first underscore: "card_gold_5" gives "card". Without
        // an underscore, or with one in front, it is empty, and the item is logged and left out.
        const std::string type = name.find('_') == std::string::npos ? "" : name.substr(0, name.find('_'));
        if (name.empty()) WriteLog(LogSeverity::Info, "Id is null or empty");
        if (type.empty())
            DebugTools::LogError("Item cannot be added id '{0}'  productType '{1}'", name, type);
        else
            product->items.push_back({name, type, amount});
    }
    return product;
}

Product Spent(const std::string& currency, double price) {
    const bool hasCents = currency != "JPY" && currency != "KRW";
    // The amount goes out in the smallest unit: 19.99 USD becomes 1999, 500 JPY stays 500. It is
    // rounded because 19.99 * 100 falls just short of 1999 in a double, and a cast would give
    // 1998.
    return std::make_shared<AnalyticsProduct>(
        AnalyticsProduct{.currency = currency, .currencyAmount = std::llround(price * (hasCents ? 100 : 1))});
}

std::string PlatformName() {
    std::string name(EnumName(Application::Current().Get<Device>().platform));
    // toupper is undefined for negative values, which a plain char can hold, hence the cast to
    // unsigned char.
    for (char& letter : name) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return name;
}

}  // namespace

AnalyticsSystemDebugDiagnostic::AnalyticsSystemDebugDiagnostic(std::string systemId, std::string logMessage)
    : AnalyticsEvent("systemDebugDiagnostic",
                     {{"diagnosticSessionID", Application::Current().Get<DiagnosticSession>().id},
                      {"diagnosticTimestamp", static_cast<float>(Application::Current().GetClock().Time())},
                      {"diagnosticSystemID", std::move(systemId)},
                      {"diagnosticLogMessage", std::move(logMessage)}}) {}

AnalyticsTransaction::AnalyticsTransaction(const UniqueId& item, const std::string& currency, double price,
                                           const std::vector<std::pair<UniqueId, std::uint32_t>>& content,
                                           std::string server, std::string signature, std::string receipt)
    : AnalyticsEvent("transaction", {{"transactionName", item},
                                     {"platform", PlatformName()},
                                     {"productsSpent", Spent(currency, price)},
                                     {"productsReceived", Received(content)},
                                     {"transactionType", std::string("PURCHASE")},
                                     {"transactionServer", std::move(server)},
                                     {"transactionReceipt", std::move(receipt)},
                                     {"transactionReceiptSignature", std::move(signature)}}) {}

}  // namespace Velmora
