/*
 * Writes a text node as JSON, calling itself for the items of lists and the values of maps.
 */
#include "store/database/json.h"

#include <nlohmann/json.hpp>

namespace Velmora {

std::string TextNodeToJson(const TextNode& text) {
    if (text.IsEmpty()) return "null";
    if (text.IsWord()) {
        const std::string& word = text.Word();
        // Doesn't throw: a word that is no JSON gives a discarded value and ends up quoted, as
        // "012" does.
        const auto value = nlohmann::json::parse(word, nullptr, false);
        // The parser skips blanks around a number, so a word with a space is kept as text by this
        // test.
        const bool isBare = (value.is_number() || value.is_boolean()) && word.find(' ') == std::string::npos;
        return isBare ? word : QuoteJson(word);
    }
    std::string members;
    const auto add = [&](const std::string& member) { members += (members.empty() ? "" : ",") + member; };
    if (text.IsList()) {
        for (const TextNode& item : text.Items()) add(TextNodeToJson(item));
        return "[" + members + "]";
    }
    for (const auto& [name, value] : text.Entries()) add(QuoteJson(name) + ":" + TextNodeToJson(value));
    return "{" + members + "}";
}

}  // namespace Velmora
