#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

// "Soft_S:3". A count that is missing or isn't a number is 1. Empty texts and lists throw an ArgumentError.
struct ItemCount {
    ItemCount(std::string_view text, char separator);

    static std::vector<ItemCount> ParseCountedItemList(std::string_view text, char listSeparator,
                                                       char countSeparator);
    // Skips empty entries.
    static std::vector<ItemCount> ParseCountedItemList(const std::vector<std::string>& texts,
                                                       char countSeparator);

    std::string itemId;
    int count = 1;
};

}  // namespace Velmora
