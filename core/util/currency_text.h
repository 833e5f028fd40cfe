#pragma once

#include <optional>
#include <string>

namespace Velmora {

// A price as people write it where its currency (an ISO 4217 code) is used: "$1,234.50", "1.234,50 €". Nothing for a
// currency that no country uses.
std::optional<std::string> CurrencyText(double price, const std::string& currencyCode);

}  // namespace Velmora
