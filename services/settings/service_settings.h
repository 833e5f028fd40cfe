#pragma once

#include <string>
#include <string_view>

namespace Velmora {

// Keys and addresses that the game has with services of others, from content/services.yaml. Empty, and told
// in the log, when there is none.
std::string ServiceSetting(std::string_view service, std::string_view name);

}  // namespace Velmora
