/*
 * Parses two text cells into typed values, each through a local result, so the caller's variable
 * changes only after a full parse.
 */
#include "features/minigames/core/level_import.h"

#include <charconv>
#include <ranges>

#include "core/log/debug_tools.h"

namespace Velmora {

bool TryParseDifficulty(const std::string& levelName, Difficulties& difficulty) {
    std::optional<Difficulties> named;
    for (const auto part : std::views::split(levelName, '_')) {
        // The last part that parses wins, so "Easy_Lab_Hard" gives Hard.
        if (const auto parsed = EnumParse<Difficulties>(std::string(part.begin(), part.end())))
            named = parsed;
    }
    if (!named) DebugTools::LogError("Difficulty not found for level {0}", levelName);
    difficulty = named.value_or(difficulty);
    return named.has_value();
}

bool TryParseLevelNumber(const std::string& text, std::string_view name, int& value) {
    const char* const end = text.data() + text.size();
    int parsed = 0;
    const auto result = std::from_chars(text.data(), end, parsed);
    // from_chars stops at the first character that doesn't fit, so only the pointer check rejects
    // "12a".
    if (result.ec != std::errc() || result.ptr != end) {
        DebugTools::LogError("Cannot parse to int {0}: {1}", name, text);
        return false;
    }
    value = parsed;
    return true;
}

}  // namespace Velmora
