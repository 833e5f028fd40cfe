/*
 * Turns a time span into text, either through a localization key with the units as its items or as
 * a plain string such as "1d2h". The span is split into days, hours, minutes and seconds, and the
 * largest unit that isn't zero picks both the key and the first item.
 */
#include "ui/text/time_formatter.h"

#include "services/localization/localization_service.h"
#include "ui/text/localized_text.h"

namespace Velmora::TimeFormatter {

namespace {

constexpr std::size_t UnitCount = 4;

std::array<int, UnitCount> UnitsOf(TimeSpan span) {
    return {span.Days(), span.Hours(), span.Minutes(), span.Seconds()};
}

std::size_t LargestOf(const std::array<int, UnitCount>& units) {
    // Stops at the last index, so a span of zero counts as seconds and still has a key.
    std::size_t first = 0;
    while (first + 1 < UnitCount && units[first] == 0) ++first;
    return first;
}

// Holds until the next one is made: countdowns change every second, and use the same memory again.
struct Phrase {
    const std::string& key;
    const std::vector<std::string>& items;
};

// For 2 hours, 5 minutes and 9 seconds with maxUnits 2, the key is keys[1] and the items are "2"
// and "5". The key refers into the caller's array, which must outlive the phrase.
Phrase PhraseOf(TimeSpan span, const Keys& keys, std::size_t maxUnits) {
    thread_local std::vector<std::string> items;
    items.clear();
    const auto units = UnitsOf(span);
    const std::size_t first = LargestOf(units);
    // The upper bound cuts the list short when the largest unit is already the last one.
    for (std::size_t i = first; i < std::min(first + maxUnits, UnitCount); ++i)
        items.push_back(std::to_string(units[i]));
    return {keys[first], items};
}

}  // namespace

const Keys& CompactKeys() {
    static const Keys keys{TIME_FORMAT_DAYS_HOURS_KEY, TIME_FORMAT_HOURS_MINUTES_KEY,
                           TIME_FORMAT_MINUTES_SECONDS_KEY, TIME_FORMAT_SECONDS_KEY};
    return keys;
}

void SetTimerToText(LocalizedText& text, TimeSpan span, const Keys& keys) {
    const Phrase phrase = PhraseOf(span, keys, UnitCount);
    text.LocalizeKeyWithParameters(phrase.key, phrase.items);
}

void SetTimerToTextCompact(LocalizedText& text, TimeSpan span, const Keys& keys) {
    const Phrase phrase = PhraseOf(span, keys, 2);
    text.LocalizeKeyWithParameters(phrase.key, phrase.items);
}

std::string GetTimerToTextCompact(TimeSpan span, const Keys& keys) {
    const Phrase phrase = PhraseOf(span, keys, 2);
    return LocalizationService::GetDynamicValue(phrase.key, phrase.items);
}

// Compares just what the compact form prints: 2h 5m 9s and 2h 5m 1s are the same.
bool IsSameCompact(TimeSpan a, TimeSpan b) {
    const auto units = UnitsOf(a), others = UnitsOf(b);
    const std::size_t first = LargestOf(units);
    return first == LargestOf(others) && units[first] == others[first] &&
           (first + 1 == UnitCount || units[first + 1] == others[first + 1]);
}

std::string FormatTimeString(TimeSpan span, int maxUnits) {
    constexpr char letters[] = {DAYS_CHARACTER, HOURS_CHARACTER, MINUTES_CHARACTER, SECONDS_CHARACTER};
    const auto units = UnitsOf(span);
    std::string text;
    int count = 0;
    for (std::size_t i = 0; i < UnitCount; ++i) {
        // A zero unit is skipped without being counted, so 1 day, 0 hours and 5 minutes with
        // maxUnits 2 gives "1d5m".
        if (units[i] == 0 || (i > 0 && count >= maxUnits)) continue;
        text += std::to_string(units[i]) + letters[i];
        ++count;
    }
    return text.empty() ? std::to_string(MINIMUM_DISPLAYED_VALUE) + SECONDS_CHARACTER : text;
}

}  // namespace Velmora::TimeFormatter
