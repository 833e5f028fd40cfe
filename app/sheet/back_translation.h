#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace Velmora {

// Finds the English for a text on the screen, so that scripts, which are written in English, play in any language.
class BackTranslation {
public:
    using Texts = std::map<std::string, std::string>;  // by key

    BackTranslation(const Texts& english, const Texts& translated);

    // All that it may have been in English, with its tags; at least the text itself.
    const std::vector<std::string>& Of(const std::string& text);
    // It is an English text that is no text of the other language.
    bool IsLeftInEnglish(const std::string& text) const { return onlyEnglish.contains(text); }

private:
    struct Pattern {
        std::vector<std::string> words;  // around the places, so one more than those
        std::vector<std::string> places;
        std::string english;
    };
    void AddReadings(const Pattern& pattern, const std::string& text, std::vector<std::string>& found);

    std::multimap<std::string, std::string> wholeTexts;
    std::vector<Pattern> patterns;
    std::set<std::string> onlyEnglish;
    std::map<std::string, std::vector<std::string>> known;
};

}  // namespace Velmora
