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
std::optional<TimeSpan> ReadTimeOfDay(const std::string& text) {
    const std::vector<std::string> parts = TableText::Split(text, ":");
    if (parts.size() != 2 || parts[0].size() > 2 || parts[1].size() != 2) return std::nullopt;
    const int hours = TableText::ReadInt(parts[0]).value_or(-1);
    const int minutes = TableText::ReadInt(parts[1]).value_or(-1);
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
std::vector<DateTime> WeekDayOccurrences(const std::string& entry, DateTime today) {
    const std::optional<int> day = ReadWeekDay(entry);
    if (!day) return {};
    const int daysAgo =
        (static_cast<int>(today.DayOfWeek()) - *day + NUMBER_OF_DAYS_PER_WEEK) % NUMBER_OF_DAYS_PER_WEEK;
    return {today.AddDays(-daysAgo), today.AddDays(NUMBER_OF_DAYS_PER_WEEK - daysAgo)};
}

// A day that a month lacks runs over into the next month.
std::vector<DateTime> MonthDayOccurrences(const std::string& entry, DateTime today) {
    const int day = TableText::ReadInt(entry).value_or(0);
    if (day < 1 || day > 31) return {};
    const int ahead = day - today.Day();
    return {today.AddMonths(ahead > 0 ? -ONE_MONTH : 0).AddDays(ahead),
            today.AddMonths(ahead <= 0 ? ONE_MONTH : 0).AddDays(ahead)};
}

// The starts of the windows around now.
std::vector<DateTime> Starts(const Requirement& requirement, DateTime now) {
    const std::optional<TimeSpan> time = ReadTimeOfDay(requirement.startTime);
    if (!time) return {};
    if (requirement.requirementType == RequirementType::DateTime) {
        const bool isDateAlone = requirement.startDate.size() == std::string_view("yyyy-MM-dd").size();
        const auto date = isDateAlone ? DateTime::Parse(requirement.startDate) : std::nullopt;
        if (!date) return {};
        return {date->WithKind(DateTimeKind::Utc) + *time};
    }
    const bool isWeekly = requirement.requirementType == RequirementType::RecurringDayOfWeek;
    std::vector<DateTime> starts;
    for (const std::string& entry : requirement.startDays) {
        for (const DateTime day : (isWeekly ? WeekDayOccurrences : MonthDayOccurrences)(entry, now.Date()))
            starts.push_back(day + *time);
    }
    return starts;
}

bool ValidateTimeFrame(DateTime start, TimeSpan duration, DateTime now) {
    return start < now && now < EndOf(start, duration);
}

}  // namespace

DateTime EndOf(DateTime start, TimeSpan duration) {
    return start + std::clamp(duration, DateTime::Min() - start, DateTime::Max() - start);
}

bool IsOpen(const Requirement& requirement, DateTime now) {
    return std::ranges::any_of(Starts(requirement, now), [&](DateTime start) {
        return ValidateTimeFrame(start, requirement.GetDuration(), now);
    });
}

DateTime StartTime(const Requirement& requirement, DateTime now) {
    const bool isDated = requirement.requirementType == RequirementType::DateTime;
    std::optional<DateTime> next;
    for (const DateTime start : Starts(requirement, now)) {
        if (isDated || ValidateTimeFrame(start, requirement.GetDuration(), now)) return start;
        if (start >= now && (!next || start < *next)) next = start;
    }
    return next.value_or(DateTime::Min());
}

}  // namespace Velmora::CalendarWindows
