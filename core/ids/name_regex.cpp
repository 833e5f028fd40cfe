/*
 * Reshapes names by adding, joining or removing underscores and leading numbers, each method
 * returning a new string and leaving its source alone.
 */
#include "core/ids/name_regex.h"

#include "core/text/regex_helper.h"
#include "core/text/string_extensions.h"

namespace Velmora {

std::string NameRegex::UnderscoreSeparateWords(std::string_view source) {
    std::string result(source);
    bool isFirst = true;
    for (const RegexMatch& word : RegexHelper::NameDetect().Matches(source)) {
        // The first word gets no underscore for itself. Words are matched in source while result
        // changes, so underscores added here do not affect which words are found.
        if (!isFirst)
            result = StringExtensions::ReplaceAll(result, word.Text(), JoinWithUnderscore("", word.Text()));
        isFirst = false;
    }
    return result;
}

std::string NameRegex::JoinWithUnderscore(std::string_view a, std::string_view b) {
    return std::string(a).append("_").append(b);
}

std::string NameRegex::RemoveUnderscores(std::string_view source, std::size_t startIndex) {
    std::string result(source);
    // A start index beyond the end is cut to the length, and then nothing is removed.
    result.erase(std::remove(result.begin() + std::min(startIndex, result.size()), result.end(), '_'),
                 result.end());
    return result;
}

std::string NameRegex::CleanUnderscores(std::string_view source) {
    std::string result;
    for (const char c : source) {
        if (c != '_' || !result.ends_with('_')) result += c;
    }
    // Runs are down to one underscore by now, so removing one is enough: A__B__ gives A_B.
    if (result.ends_with('_')) result.pop_back();
    return result;
}

std::string NameRegex::RemoveNumberPrefix(std::string_view source) {
    const auto number = RegexHelper::NumberStart().Match(source);
    return number ? StringExtensions::ReplaceAll(std::string(source), number->Text(), "")
                  : std::string(source);
}

}  // namespace Velmora
