/*
 * Turns the values of analytics events into text for logs, and defines the event for game errors.
 */
#include "core/analytics/analytics_event.h"

#include "engine/base/format.h"

namespace Velmora {

std::string AnalyticsData::ValueText() const {
    return std::visit(
        [](const auto& content) -> std::string {
            using Value = std::remove_cvref_t<decltype(content)>;
            // An absent value becomes empty text.
            if constexpr (std::is_same_v<Value, std::monostate>) {
                return {};
            } else if constexpr (std::is_same_v<Value, std::shared_ptr<const AnalyticsProduct>>) {
                if (!content) return {};
                std::string text;
                // Five Coins priced 499 USD read "5 Coins 499 USD"; the price stays in the
                // smallest unit. Without a currency the text ends with a space.
                for (const auto& item : content->items) text += Format("{0} {1} ", item.amount, item.name);
                return text + (content->currency.empty()
                                   ? ""
                                   : ToText(content->currencyAmount) + " " + content->currency);
            } else {
                return ToText(content);
            }
        },
        value);
}

// The cast selects the 32-bit integer of the content variant, so the code is reported as a number.
AnalyticsGameError::AnalyticsGameError(ErrorCode code, std::string details)
    : AnalyticsEvent("gameError", {{"gameErrorCode", static_cast<std::int32_t>(code)},
                                   {"gameErrorDetails", std::move(details)}}) {}

}  // namespace Velmora
