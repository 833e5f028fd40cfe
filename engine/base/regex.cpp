// Compiles a pattern with PCRE2 and searches UTF-8 text with it; the code unit width must be
// defined before the library's header. Matches repeats Match along the text, and Replace builds
// its result from Matches. The groups of a match are views into the searched text, which must
// outlive them.
#define PCRE2_CODE_UNIT_WIDTH 8
#include "engine/base/regex.h"

#include <pcre2.h>

#include "engine/base/error.h"

namespace Velmora {

Regex::Regex(std::string_view pattern) {
    int error = 0;
    std::size_t place = 0;
    code.reset(
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(),
                      PCRE2_UTF | PCRE2_MATCH_INVALID_UTF | PCRE2_DOLLAR_ENDONLY, &error, &place, nullptr),
        [](void* compiled) { pcre2_code_free(static_cast<pcre2_code*>(compiled)); });
    if (code == nullptr) {
        throw ArgumentError("Wrong regular expression at character " + std::to_string(place) + ": " +
                            std::string(pattern));
    }
}

std::optional<RegexMatch> Regex::Match(std::string_view text, std::size_t from) const {
    const auto* compiled = static_cast<const pcre2_code*>(code.get());
    const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> data(
        pcre2_match_data_create_from_pattern(compiled, nullptr), &pcre2_match_data_free);
    // The whole text goes in with an offset, not a cut-off rest, so that "^" and lookbehind still
    // see what stands before the place.
    const int result = pcre2_match(compiled, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), from, 0,
                                   data.get(), nullptr);
    if (result == PCRE2_ERROR_NOMATCH) return std::nullopt;
    if (result < 0)
        throw StateError("The search with a regular expression failed: " + std::to_string(result));

    const std::size_t* bounds = pcre2_get_ovector_pointer(data.get());
    RegexMatch match{bounds[0], {}};
    // Runs over every group of the pattern, so group numbers hold even where one took no part:
    // "(a)|(b)" on "b" gives "b", an empty view, "b".
    for (std::uint32_t i = 0; i < pcre2_get_ovector_count(data.get()); ++i) {
        const std::size_t start = bounds[2 * i], end = bounds[2 * i + 1];
        match.groups.push_back(start == PCRE2_UNSET ? std::string_view() : text.substr(start, end - start));
    }
    return match;
}

std::vector<RegexMatch> Regex::Matches(std::string_view text) const {
    std::vector<RegexMatch> matches;
    std::size_t from = 0;
    // The end of the text counts as a place too, as an empty match can stand there.
    while (from <= text.size()) {
        auto match = Match(text, from);
        if (!match) break;
        // After an empty match the search goes on behind the next character.
        from = match->start + match->Text().size();
        // Without this step an empty match would be found again for ever. Continuation bytes are
        // skipped: "x*" on a single two-byte character matches at 0 and 2, not at 1.
        if (match->Text().empty()) {
            do ++from;
            while (from < text.size() && (text[from] & 0xC0) == 0x80);
        }
        matches.push_back(std::move(*match));
    }
    return matches;
}

std::string Regex::Replace(std::string_view text,
                           const std::function<std::string(const RegexMatch&)>& replacement) const {
    std::string result;
    std::size_t copied = 0;
    for (const RegexMatch& match : Matches(text)) {
        result += text.substr(copied, match.start - copied);
        result += replacement(match);
        copied = match.start + match.Text().size();
    }
    return result.append(text.substr(copied));
}

}  // namespace Velmora
