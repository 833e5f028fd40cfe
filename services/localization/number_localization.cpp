/*
 * Writes numbers with the separators of the current culture, alone or inside a text. Write swaps
 * those separators into a form that has ',' and '.'. ApplyNumberFormatting fills in a text and
 * lets FormatNumbers find its runs of digits; each goes on to FormatNumberInString, which chooses
 * the full or the compact form. Culture and words are looked up at each call, so a change of
 * language counts from the next number on.
 */
#include "services/localization/number_localization.h"

#include <charconv>
#include <cmath>

#include "core/text/regex_helper.h"
#include "engine/base/format.h"
#include "services/localization/culture.h"
#include "services/localization/localization_service.h"

namespace Velmora {

namespace {

constexpr char GENERIC_FRACTION[] = "GENERIC_FRACTION";

template <class Number>
std::string Write(Number number, int decimals = 0) {
    const Culture& culture = CurrentCulture();
    std::string written;
    // One pass over the characters, because a culture may group with '.', and replacing one
    // separator after the other would mix them up.
    for (const char c : ToText(number, Format("N{0}", decimals))) {
        if (c == ',')
            written += culture.groupSeparator;
        else if (c == '.')
            written += culture.decimalSeparator;
        else
            written += c;
    }
    return written;
}

template <class Number>
bool Read(const std::string& text, Number& number) {
    const char* const end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    // The whole text must be the number: "12abc" stops before the end and is refused.
    return read.ec == std::errc() && read.ptr == end;
}

std::string FormatNumbers(const std::string& text, NumberFormatType type, bool showAllDecimalNumbers) {
    return RegexHelper::UnformattedNumber().Replace(text, [&](const RegexMatch& run) {
        const std::string digits(run.Text());
        // The "000" of a "5,000" that is written out already would shrink to "0".
        if (digits.starts_with('0')) return digits;
        return NumberLocalization::FormatNumberInString(type, showAllDecimalNumbers, digits);
    });
}

}  // namespace

std::string NumberLocalization::CompactNumber(double number, bool roundUp, bool showAllDecimalNumbers) {
    static constexpr std::pair<double, const char*> abbreviations[] = {{1e9, "GENERIC_BILLIONS"},
                                                                       {1e6, "GENERIC_MILLIONS"}};
    for (const auto& [size, key] : abbreviations) {
        if (std::abs(number) < size) continue;
        // The rest keeps the sign, so rounding up goes towards the greater number: -1,234,567
        // leaves -234.567 thousandths and becomes -1.234M up, -1.235M down.
        const double rest = std::fmod(number, size);
        const double thousandths = rest / size * 1000;
        const int decimals = static_cast<int>(roundUp ? std::ceil(thousandths) : std::floor(thousandths));
        int shown = 3;
        // Each trailing zero costs a decimal, so 500 is shown as .5. Rounded up, 1,999,999 has
        // 1000 thousandths, which carry into the 1 and show 2 without decimals.
        for (int left = decimals; !showAllDecimalNumbers && shown > 0 && left % 10 == 0; left /= 10) --shown;
        std::string word;
        LocalizationService::TryGetStaticValue(key, word);
        return Write((number - rest) / size + decimals / 1000.0, shown) + word;
    }
    return Write(number);
}

std::string NumberLocalization::WithDecimals(double number, int decimals) {
    return Write(number, decimals);
}

std::string NumberLocalization::Figure(double number) {
    // Rounding comes first, so that 1999.999 counts as whole. It goes out as "2000", without
    // separators, for ApplyNumberFormatting to group.
    const double hundredths = std::round(number * 100);
    if (std::fmod(hundredths, 100) == 0) return ToText(number, "F0");
    return Write(number, std::fmod(hundredths, 10) == 0 ? 1 : 2);
}

std::string NumberLocalization::FormatNumberInString(NumberFormatType type, bool showAllDecimalNumbers,
                                                     const std::string& text) {
    std::uint64_t whole;  // doubles would lose the last digits of long ones
    if (type == NumberFormatType::Full && Read(text, whole)) return Write(whole);
    double number;
    // from_chars also reads "nan" and "inf", which must stay words.
    if (!Read(text, number) || !std::isfinite(number)) return text;
    if (type == NumberFormatType::Full) return Write(number);
    return CompactNumber(number, type == NumberFormatType::CompactRoundUp, showAllDecimalNumbers);
}

std::string NumberLocalization::ApplyNumberFormatting(const std::string& key, bool applyNumberFormatting,
                                                      bool showAllDecimalNumbers, NumberFormatType type,
                                                      std::vector<std::string>& formatItems) {
    const bool isFraction = key == GENERIC_FRACTION;
    if (applyNumberFormatting && isFraction) {
        // Here the items are rewritten before they are filled in. Other texts are rewritten
        // afterwards, along with the numbers that they hold themselves.
        for (std::string& item : formatItems) item = FormatNumbers(item, type, showAllDecimalNumbers);
    }
    const std::string text = LocalizationService::GetDynamicValue(key, formatItems);
    return applyNumberFormatting && !isFraction ? FormatNumbers(text, type, showAllDecimalNumbers) : text;
}

}  // namespace Velmora
