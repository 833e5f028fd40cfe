/*
 * Works out when a store requirement's windows start and whether one of them is open. ForEachStart
 * turns the requirement's texts into candidate starts: at most one for a dated requirement, two
 * for each readable day of a recurring one. IsOpen and StartTime then judge those starts against
 * now and the duration. Nothing is stored between calls.
 */
#include "store/shop/calendar_windows.h"

#include "core/text/upper_case.h"
#include "store/database/store_records.h"
#include "store/database/table_text.h"

namespace Velmora::CalendarWindows {
namespace {

using Requirement = GameStoreRequirementsStaticData;
constexpr int NUMBER_OF_DAYS_PER_WEEK = 7;
constexpr int ONE_MONTH = 1;

// "9:30"
std::optional<TimeSpan> ReadTimeOfDay(std::string_view text) {
    const std::size_t colon = text.find(':');
    // Without a colon, find gives npos, which is above 2 and ends the check before the sum.
    // Minutes need two characters: "9:30" has its colon at 1 and size 4, while "9:5" is refused.
    if (colon > 2 || text.size() != colon + 3) return std::nullopt;
    const int hours = TableText::ReadInt(text.substr(0, colon)).value_or(-1);
    const int minutes = TableText::ReadInt(text.substr(colon + 1)).value_or(-1);
    if (hours < 0 || hours > 23 || minutes < 0 || minutes > 59) return std::nullopt;
    return TimeSpan(hours, minutes, 0);
}

std::optional<int> ReadWeekDay(const std::string& text) {
    for (const DayOfWeek day : EnumValues<DayOfWeek>()) {
        const int number = static_cast<int>(day);
        if (ToUpperAscii(TableText::Trim(text)) == ToUpperAscii(EnumName(day))) return number;
        if (TableText::ReadInt(text) == number) return number;
    }
    return std::nullopt;
}

// The last such day, which may be today, and the next one.
using Occurrences = std::optional<std::array<DateTime, 2>>;

Occurrences WeekDayOccurrences(const std::string& entry, DateTime today) {
    const std::optional<int> day = ReadWeekDay(entry);
    if (!day) return std::nullopt;
    // Adding a week keeps the remainder from going negative: with today 1 and entry 5, (1 - 5 + 7)
    // % 7 is 3 days ago, and the next one is 4 days ahead.
    const int daysAgo =
        (static_cast<int>(today.DayOfWeek()) - *day + NUMBER_OF_DAYS_PER_WEEK) % NUMBER_OF_DAYS_PER_WEEK;
    return {{today.AddDays(-daysAgo), today.AddDays(NUMBER_OF_DAYS_PER_WEEK - daysAgo)}};
}

// A day that a month lacks runs over into the next month.
Occurrences MonthDayOccurrences(const std::string& entry, DateTime today) {
    const int day = TableText::ReadInt(entry).value_or(0);
    if (day < 1 || day > 31) return std::nullopt;
    // On the 20th with entry 5, ahead is -15: the last one is the 5th of this month, the next one
    // the 20th of next month less 15 days.
    const int ahead = day - today.Day();
    return {{today.AddMonths(ahead > 0 ? -ONE_MONTH : 0).AddDays(ahead),
             today.AddMonths(ahead <= 0 ? ONE_MONTH : 0).AddDays(ahead)}};
}

// Calls back with the starts of the windows around now.
template <class Visit>
void ForEachStart(const Requirement& requirement, DateTime now, Visit visit) {
    const std::optional<TimeSpan> time = ReadTimeOfDay(requirement.startTime);
    if (!time) return;
    if (requirement.requirementType == RequirementType::DateTime) {
        // Only a text of exactly ten characters is parsed, because startTime is added to it as the
        // time of day.
        const bool isDateAlone = requirement.startDate.size() == std::string_view("yyyy-MM-dd").size();
        const auto date = isDateAlone ? DateTime::Parse(requirement.startDate) : std::nullopt;
        if (date) visit(date->WithKind(DateTimeKind::Utc) + *time);
        return;
    }
    const bool isWeekly = requirement.requirementType == RequirementType::RecurringDayOfWeek;
    for (const std::string& entry : requirement.startDays) {
        const Occurrences days = (isWeekly ? WeekDayOccurrences : MonthDayOccurrences)(entry, now.Date());
        // An unreadable day drops out alone; the other entries still count.
        if (!days) continue;
        for (const DateTime day : *days) visit(day + *time);
    }
}

bool ValidateTimeFrame(DateTime start, TimeSpan duration, DateTime now) {
    return start < now && now < EndOf(start, duration);
}

}  // namespace

DateTime EndOf(DateTime start, TimeSpan duration) {
    // The duration is cut to what fits between start and either end of the calendar before it is
    // added, so the sum can't overflow.
    return start + std::clamp(duration, DateTime::Min() - start, DateTime::Max() - start);
}

bool IsOpen(const Requirement& requirement, DateTime now) {
    bool isOpen = false;
    ForEachStart(requirement, now,
                 [&](DateTime start) { isOpen |= ValidateTimeFrame(start, requirement.GetDuration(), now); });
    return isOpen;
}

DateTime StartTime(const Requirement& requirement, DateTime now) {
    const bool isDated = requirement.requirementType == RequirementType::DateTime;
    std::optional<DateTime> present, next;
    ForEachStart(requirement, now, [&](DateTime start) {
        // A dated start counts as present even when it is past or still to come, so it is always
        // the answer.
        const bool isPresent = isDated || ValidateTimeFrame(start, requirement.GetDuration(), now);
        if (isPresent && !present) present = start;
        // A start equal to now isn't open yet, as the window excludes its ends, so it is taken
        // here. Entries come in table order, hence the search for the earliest.
        if (start >= now && (!next || start < *next)) next = start;
    });
    return present ? *present : next.value_or(DateTime::Min());
}

}  // namespace Velmora::CalendarWindows
