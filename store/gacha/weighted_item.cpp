/*
 * Reads entries such as "Soft_S[25]" from table texts: splitting at the separators gives the item
 * first and its weight second.
 */
#include "store/gacha/weighted_item.h"

#include "store/database/table_text.h"

namespace Velmora {

WeightedItem<std::string> ParseWeightedItemString(std::string_view text, std::string_view separators) {
    const std::vector<std::string> pieces = TableText::Split(text, separators);
    // A text without a second piece, such as "Soft_S", has no weight and fails the check below
    // just like an unreadable number.
    const std::optional<float> weight = pieces.size() > 1 ? TableText::ReadFloat(pieces[1]) : std::nullopt;
    if (!weight || !std::isfinite(*weight) || *weight < 0)
        throw ArgumentError("WeightedItemString format error: " + std::string(text));
    return {TableText::Trim(pieces[0]), *weight};
}

WeightedItems<std::string> ParseWeightedItemStringArray(const std::vector<std::string>& texts,
                                                        std::string_view separators) {
    WeightedItems<std::string> items;
    for (const std::string& text : texts) {
        const std::string trimmed = TableText::Trim(text);
        // One malformed text throws, so the caller never gets a partial list.
        if (!trimmed.empty()) items.push_back(ParseWeightedItemString(trimmed, separators));
    }
    return items;
}

}  // namespace Velmora
