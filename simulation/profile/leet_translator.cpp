/*
 * Turns digits back into the letters they may stand for, after dropping every "_".
 * GetTranslationVariants builds the readings themselves up to a limit, while CanBeReadAs compares
 * letter by letter, builds none and so needs no limit.
 */
#include "simulation/profile/leet_translator.h"

#include <algorithm>

namespace Velmora::LeetTranslator {
namespace {

constexpr char SEPARATOR = '_';
// The place in the list is the digit.
constexpr std::string_view TRANSLATION_MAP[10] = {"O", "IL", "LZQ", "E", "A", "S", "G", "L", "B", "G"};

bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

std::string WithoutSeparators(std::string_view message) {
    std::string text(message);
    std::erase(text, SEPARATOR);
    return text;
}

}  // namespace

bool ContainsLeet(std::string_view message) {
    return std::ranges::any_of(message, IsDigit);
}

std::vector<std::string> GetTranslationVariants(std::string_view message) {
    std::vector<std::string> variants(1);
    for (const char& character : WithoutSeparators(message)) {
        const std::string_view readings =
            IsDigit(character) ? TRANSLATION_MAP[character - '0'] : std::string_view(&character, 1);
        // Extends the starts so far by the readings of this character. Past the limit the rest are
        // dropped: "222222" has 729 readings, of which 256 are kept, all at full length.
        std::vector<std::string> longer;
        for (const std::string& start : variants) {
            for (const char reading : readings) {
                if (longer.size() < MostVariants) longer.push_back(start + reading);
            }
        }
        variants = std::move(longer);
    }
    return variants;
}

bool CanBeReadAs(std::string_view message, std::string_view word) {
    // Texts of different lengths are never equal, so "4dm1n" reads as "admin" but not as "admins".
    return std::ranges::equal(WithoutSeparators(message), word, [](char written, char letter) {
        if (!IsDigit(written)) return written == letter;
        const auto isLetter = [letter](char capital) { return capital - 'A' + 'a' == letter; };
        return std::ranges::any_of(TRANSLATION_MAP[written - '0'], isLetter);
    });
}

}  // namespace Velmora::LeetTranslator
