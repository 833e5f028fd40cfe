#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Takes apart the small notations inside the cells of the store's tables.
namespace Velmora::TableText {

std::string Trim(std::string_view text);
// At each of the separators. Empty pieces are kept, so there is at least one.
std::vector<std::string> Split(std::string_view text, std::string_view separators);
// The whole text, apart from blanks around it.
std::optional<int> ReadInt(std::string_view text);
std::optional<float> ReadFloat(std::string_view text);

}  // namespace Velmora::TableText
