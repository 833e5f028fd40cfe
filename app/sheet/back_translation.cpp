/*
 * Turns a shown text back into the English texts that it may come from. The constructor pairs both
 * languages by key and sorts the translations into whole texts and patterns with places such as
 * {0}. A lookup collects exact matches, then readings by pattern, whose places are looked up in
 * turn, then the text with English numbers, the text itself and the English of its parts. Results
 * are kept by text.
 */
#include "app/sheet/back_translation.h"

#include <algorithm>

namespace Velmora {

namespace {

// 3.000,5 and 3 000,5 become 3,000.5.
std::string WithEnglishNumbers(const std::string& text) {
    static constexpr std::pair<std::string_view, char> Marks[] = {
        {".", ','}, {",", '.'}, {" ", ','}, {"\u00A0", ','}, {"\u202F", ','}};
    const auto isDigit = [&](std::size_t at) {
        return at < text.size() && text[at] >= '0' && text[at] <= '9';
    };
    std::string result;
    for (std::size_t at = 0; at < text.size();) {
        // At the start of the text, at - 1 wraps round to the largest number, which the range
        // check in isDigit turns down. A mark changes only between two digits, so a full stop at
        // the end stays.
        const auto mark = std::ranges::find_if(Marks, [&](const auto& candidate) {
            return isDigit(at - 1) && std::string_view(text).substr(at).starts_with(candidate.first) &&
                   isDigit(at + candidate.first.size());
        });
        result += mark == std::end(Marks) ? text[at] : mark->second;
        at += mark == std::end(Marks) ? 1 : mark->first.size();
    }
    return result;
}

}  // namespace

BackTranslation::BackTranslation(const Texts& english, const Texts& translated) {
    for (const auto& [key, text] : english) onlyEnglish.insert(text);
    for (const auto& [key, text] : translated) {
        onlyEnglish.erase(text);
        if (!english.contains(key)) continue;
        Pattern pattern{.english = english.at(key)};
        std::size_t from = 0;
        for (std::size_t open; (open = text.find('{', from)) != std::string::npos;) {
            // Without a closing brace the place reaches to the end of the text, as npos is cut
            // down to the last index.
            const std::size_t end = std::min(text.find('}', open), text.size() - 1) + 1;
            pattern.words.push_back(text.substr(from, open - from));
            pattern.places.push_back(text.substr(open, end - open));
            from = end;
        }
        pattern.words.push_back(text.substr(from));
        if (pattern.places.empty())
            wholeTexts.emplace(text, pattern.english);
        else
            patterns.push_back(std::move(pattern));
    }
}

const std::vector<std::string>& BackTranslation::Of(const std::string& text) {
    // Entered before the search, which ends the recursion for a pattern that is a single place.
    const auto [entry, isNew] = known.try_emplace(text, std::vector{text});
    if (!isNew) return entry->second;
    std::vector<std::string> found, parts;
    for (auto [whole, end] = wholeTexts.equal_range(text); whole != end; ++whole)
        found.push_back(whole->second);
    for (const Pattern& pattern : patterns) AddReadings(pattern, text, found);
    // Some labels join a text and a figure.
    for (const auto& [whole, english] : wholeTexts) {
        if (whole.size() > 5 && whole != text && text.find(whole) != std::string::npos)
            parts.push_back(english);
    }
    // AddReadings takes the front of this list, so real translations come first, and a plain
    // figure falls through to its English form.
    found.push_back(WithEnglishNumbers(text));
    found.push_back(text);
    found.insert(found.end(), parts.begin(), parts.end());
    return entry->second = std::move(found);
}

// With "Noch {0} Tage" for "{0} days left", the text "Noch 3.000 Tage" has its place from 5 to 10.
// Looking up "3.000" gives "3,000", and the reading is "3,000 days left".
void BackTranslation::AddReadings(const Pattern& pattern, const std::string& text,
                                  std::vector<std::string>& found) {
    if (!text.starts_with(pattern.words.front()) || !text.ends_with(pattern.words.back())) return;
    std::string reading = pattern.english;
    std::size_t from = pattern.words.front().size();
    for (std::size_t i = 0; i < pattern.places.size(); ++i) {
        const std::string& after = pattern.words[i + 1];
        const bool isLast = i + 1 == pattern.places.size();
        const std::size_t end = isLast ? text.size() - after.size() : text.find(after, from);
        // An empty place is no match. Two places with nothing between them fail here too, since
        // the search for an empty word stops at once.
        if (end == std::string::npos || end <= from) return;
        if (const std::size_t place = reading.find(pattern.places[i]); place != std::string::npos)
            reading.replace(place, pattern.places[i].size(), Of(text.substr(from, end - from)).front());
        from = end + after.size();
    }
    if (reading != text) found.push_back(std::move(reading));
}

}  // namespace Velmora
