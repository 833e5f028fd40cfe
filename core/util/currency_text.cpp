/*
 * Writes a price through ICU in the number format of a culture that uses the currency. The first
 * call builds a map from currency codes to cultures, which later calls share. Up to three forms
 * are written, a later one only when CanBeShown turns down the one before: the culture's own, the
 * English one, and the English one with the ISO code.
 */
#include "core/util/currency_text.h"

#include <unicode/ucurr.h>
#include <unicode/uloc.h>
#include <unicode/unistr.h>
#include <unicode/unum.h>

#include <map>

namespace Velmora {

namespace {

// The first culture that uses each currency.
std::map<std::string, std::string> CulturesOfCurrencies() {
    std::map<std::string, std::string> cultures;
    for (int i = 0; i < uloc_countAvailable(); ++i) {
        const char* const culture = uloc_getAvailable(i);
        char country[ULOC_COUNTRY_CAPACITY];
        UChar code[4];
        UErrorCode status = U_ZERO_ERROR;
        if (uloc_getCountry(culture, country, ULOC_COUNTRY_CAPACITY, &status) < 2) continue;
        if (ucurr_forLocale(culture, code, 4, &status) != 3 || U_FAILURE(status)) continue;
        std::string text;
        cultures.try_emplace(icu::UnicodeString(code).toUTF8String(text), culture);
    }
    return cultures;
}

icu::UnicodeString Write(double price, icu::UnicodeString code, const char* culture,
                         UNumberFormatStyle style) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::LocalUNumberFormatPointer format(unum_open(style, nullptr, 0, culture, nullptr, &status));
    // Zeros throughout and a limit of 63 characters keep the text terminated even when it fills
    // the limit.
    UChar text[64] = {};
    if (U_SUCCESS(status))
        unum_formatDoubleCurrency(format.getAlias(), price, code.getBuffer(4), text, 63, nullptr, &status);
    return U_SUCCESS(status) ? icu::UnicodeString(text) : icu::UnicodeString();
}

// The game's letters are the Latin ones, and few signs beside them.
bool CanBeShown(const icu::UnicodeString& text) {
    for (int i = 0; i < text.length(); ++i) {
        // The common hard space U+00A0 passes but U+202F doesn't, hence its replacement before the
        // first check.
        if (text[i] > 0x17E && text[i] != u'€') return false;
    }
    // An empty text, which Write gives on failure, leads on to the next form too.
    return !text.isEmpty();
}

}  // namespace

std::optional<std::string> CurrencyText(double price, const std::string& currencyCode) {
    // Built once and never destroyed, so it stays usable while the program shuts down.
    static const auto& cultures = *new std::map(CulturesOfCurrencies());
    const auto culture = cultures.find(currencyCode);
    if (culture == cultures.end()) return std::nullopt;

    const auto code = icu::UnicodeString::fromUTF8(currencyCode);
    icu::UnicodeString text = Write(price, code, culture->second.c_str(), UNUM_CURRENCY);
    // A narrow hard space becomes a common one.
    text.findAndReplace(icu::UnicodeString(u'\u202F'), icu::UnicodeString(u'\u00A0'));
    if (!CanBeShown(text)) text = Write(price, code, "en", UNUM_CURRENCY);
    if (!CanBeShown(text)) text = Write(price, code, "en", UNUM_CURRENCY_ISO);
    std::string result;
    return text.toUTF8String(result);
}

}  // namespace Velmora
