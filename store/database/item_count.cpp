/*
 * Cuts texts such as "Soft_S:3" into an id and a count, singly or as a list given in one text or
 * in several.
 */
#include "store/database/item_count.h"

#include "store/database/table_text.h"

namespace Velmora {

ItemCount::ItemCount(std::string_view text, char separator) {
    if (text.empty()) throw ArgumentError("Item string parsing error, empty token: ");
    const std::vector<std::string> tokens = TableText::Split(text, {&separator, 1});
    itemId = tokens[0];
    // "Soft_S" and "Soft_S:x" both count 1. Parts after the second are ignored, so "Soft_S:2:5"
    // counts 2.
    if (tokens.size() > 1) count = TableText::ReadInt(tokens[1]).value_or(1);
}

std::vector<ItemCount> ItemCount::ParseCountedItemList(std::string_view text, char listSeparator,
                                                       char countSeparator) {
    if (text.empty())
        throw ArgumentError("ParseCountedItemList: Item string list parsing error, empty token: ");
    std::vector<ItemCount> items;
    for (const std::string& token : TableText::Split(text, {&listSeparator, 1}))
        items.emplace_back(TableText::Trim(token), countSeparator);
    return items;
}

std::vector<ItemCount> ItemCount::ParseCountedItemList(const std::vector<std::string>& texts,
                                                       char countSeparator) {
    // Only a list without entries throws; one with nothing but blank entries gives an empty
    // result.
    if (texts.empty()) throw ArgumentError("ParseCountedItemList: countedItemArray length 0: ");
    std::vector<ItemCount> items;
    for (const std::string& text : texts) {
        const std::string trimmed = TableText::Trim(text);
        if (!trimmed.empty()) items.emplace_back(trimmed, countSeparator);
    }
    return items;
}

}  // namespace Velmora
