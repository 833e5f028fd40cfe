#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // also the form made for addresses

}  // namespace Velmora
