#pragma once

#include <array>
#include <string>

#include "engine/base/date_time.h"

namespace Velmora {

class LocalizedText;

// Spans of time as texts. The largest unit that isn't zero chooses the key.
namespace TimeFormatter {

inline constexpr char DAYS_CHARACTER = 'd', HOURS_CHARACTER = 'h', MINUTES_CHARACTER = 'm',
                      SECONDS_CHARACTER = 's';
inline constexpr int MINIMUM_DISPLAYED_VALUE = 1;
inline constexpr const char* TIME_FORMAT_DAYS_HOURS_KEY = "TIME_FORMAT_DAYS_HOURS";
inline constexpr const char* TIME_FORMAT_HOURS_MINUTES_KEY = "TIME_FORMAT_HOURS_MINUTES";
inline constexpr const char* TIME_FORMAT_MINUTES_SECONDS_KEY = "TIME_FORMAT_MINTUES_SECONDS";
inline constexpr const char* TIME_FORMAT_SECONDS_KEY = "TIME_FORMAT_SECONDS";

using Keys = std::array<std::string, 4>;  // for spans of days, hours, minutes, seconds
const Keys& CompactKeys();

// The text gets that unit and all smaller ones as its items.
void SetTimerToText(LocalizedText& text, TimeSpan span, const Keys& keys);
// That unit and the next one.
void SetTimerToTextCompact(LocalizedText& text, TimeSpan span, const Keys& keys = CompactKeys());
std::string GetTimerToTextCompact(TimeSpan span, const Keys& keys = CompactKeys());
// Whether two spans give the same compact text: a countdown needn't put it together again.
bool IsSameCompact(TimeSpan a, TimeSpan b);

// "1d2h", in every language. Days are always shown, and nothing is shorter than "1s".
std::string FormatTimeString(TimeSpan span, int maxUnits);

}  // namespace TimeFormatter

}  // namespace Velmora
