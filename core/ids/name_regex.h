#pragma once

#include <string>
#include <string_view>

namespace Velmora {

// Helpers for the names in ids.
class NameRegex {
public:
    // ShopFreeTimedItem becomes Shop_Free_Timed_Item. A word that comes twice gets its underscore in both
    // places.
    static std::string UnderscoreSeparateWords(std::string_view source);

    static std::string JoinWithUnderscore(std::string_view a, std::string_view b);

    // Removes all underscores from a character on.
    static std::string RemoveUnderscores(std::string_view source, std::size_t startIndex);

    // Leaves single underscores only, and none at the end.
    static std::string CleanUnderscores(std::string_view source);

    // Removes the digits at the start, with the underscores after them, wherever they stand in the text.
    static std::string RemoveNumberPrefix(std::string_view source);
};

}  // namespace Velmora
