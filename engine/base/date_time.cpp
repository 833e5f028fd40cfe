/*
 * Does the calendar arithmetic, zone conversion, printing and parsing for times counted in ticks
 * from the start of year 1. std::chrono turns day counts into years, months and days; anything
 * below a day is plain division. Printing goes through WritePicture and a function that maps
 * letters to values, while Parse eats its text piece by piece from the front. Conversions between
 * UTC and local time ask OffsetAt, which uses a zone shared by the whole process behind a mutex,
 * or the machine's if none was set.
 */
#include "engine/base/date_time.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <mutex>

#include "engine/base/error.h"
#include "engine/base/format.h"

namespace Velmora {

namespace {

using namespace std::chrono;

constexpr std::int64_t TicksPerDay = 86400 * TimeSpan::ticksPerSecond;
// Days from tick zero, 0001-01-01, to 1970-01-01, where sys_days starts counting. Adding or
// subtracting it changes between the two.
constexpr std::int64_t DaysToUnixEpoch = 719162;
constexpr std::int64_t UnixEpoch = DaysToUnixEpoch * TicksPerDay;
constexpr std::int64_t LastTick = 3652059 * TicksPerDay - 1;  // end of year 9999

year_month_day CalendarDay(std::int64_t ticks) {
    return year_month_day(sys_days(days(ticks / TicksPerDay - DaysToUnixEpoch)));
}

// Midnight of a date in ticks. 1970-01-01 is day 0 for sys_days and so gives exactly UnixEpoch. A
// day that the month lacks, such as February 30, fails date.ok() and throws.
std::int64_t TicksOfDay(int yearNumber, int monthNumber, int dayNumber) {
    const auto date = year(yearNumber) / monthNumber / dayNumber;
    if (yearNumber < 1 || yearNumber > 9999 || !date.ok()) {
        throw ArgumentError(Format("{0}-{1}-{2} is no date", yearNumber, monthNumber, dayNumber));
    }
    return (sys_days(date).time_since_epoch().count() + DaysToUnixEpoch) * TicksPerDay;
}

struct LocalZone {
    std::mutex lock;
    TimeZone zone;
};

LocalZone& TheLocalZone() {
    // Allocated and never destroyed, so times can still be converted while other static objects
    // are being torn down at exit.
    static LocalZone& zone = *new LocalZone;
    return zone;
}

// How far local time is ahead of UTC, in ticks. A zone function that was set runs while the lock
// is held, so it must not convert times or set a zone itself: the mutex isn't recursive.
std::int64_t OffsetAt(std::int64_t utcTicks) {
    {
        std::lock_guard guard(TheLocalZone().lock);
        if (TheLocalZone().zone) return TheLocalZone().zone(DateTime(utcTicks, DateTimeKind::Utc)).Ticks();
    }
    const std::time_t seconds = (utcTicks - UnixEpoch) / TimeSpan::ticksPerSecond;
    std::tm parts = {};
    // If the system can't convert the time, local time counts as equal to UTC.
    if (localtime_r(&seconds, &parts) == nullptr) return 0;
    return parts.tm_gmtoff * TimeSpan::ticksPerSecond;
}

// Keeps zone conversions near either end of the calendar from throwing: the first hours of year 1
// stay at tick 0 when an offset would push them below.
std::int64_t Clamp(std::int64_t ticks) {
    return std::clamp(ticks, std::int64_t{0}, LastTick);
}

// Writes a picture: a run of a letter that the function knows becomes a value, all else stays.
template <class Function>
std::string WritePicture(std::string_view picture, Function valueOf) {
    std::string text;
    for (std::size_t i = 0; i < picture.size();) {
        const char c = picture[i];
        // A backslash copies the next character as it is, even a known letter. One at the very end
        // has nothing to protect and is written itself.
        if (c == '\\' && i + 1 < picture.size()) {
            text += picture[i + 1];
            i += 2;
            continue;
        }
        // A run is a letter repeated without a gap. In "hh:mm" the function gets h with 2, then a
        // colon it doesn't know, which stays, then m with 2; 3 hours and 4 minutes become "03:04".
        const std::size_t end = std::min(picture.find_first_not_of(c, i), picture.size());
        const int count = static_cast<int>(end - i);
        const std::optional<std::string> value = valueOf(c, count);
        text += value ? *value : std::string(picture.substr(i, count));
        i = end;
    }
    return text;
}

std::string Padded(std::int64_t value, int digits) {
    return ToText(value, "D" + std::to_string(std::min(digits, 9)));
}

// The letters that times of day and spans have in common.
std::optional<std::string> TimePart(TimeSpan time, char letter, int count) {
    switch (letter) {
        case 'm':
            return Padded(time.Minutes(), count);
        case 's':
            return Padded(time.Seconds(), count);
        case 'f':
            // Padded to all seven decimals first and then cut, so leading zeros survive: 0.05
            // seconds are 500000 ticks, "0500000", and "ff" gives "05". Digits are cut off, not
            // rounded.
            return Padded(time.Ticks() % TimeSpan::ticksPerSecond, 7).substr(0, count);
        default:
            return std::nullopt;
    }
}

// Takes a number of so many digits from the start of the text.
std::optional<int> TakeDigits(std::string_view& text, std::size_t atLeast, std::size_t atMost) {
    std::size_t count = 0;
    int number = 0;
    while (count < std::min(atMost, text.size()) && text[count] >= '0' && text[count] <= '9') {
        number = number * 10 + (text[count++] - '0');
    }
    // On failure the text is left as it was. On success what follows the digits remains: four
    // digits from "2021-03" give 2021 and leave "-03".
    if (count < atLeast) return std::nullopt;
    text.remove_prefix(count);
    return number;
}

bool Take(std::string_view& text, char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

TimeSpan::TimeSpan(std::int64_t hours, std::int64_t minutes, std::int64_t seconds) {
    // Computed in 128 bits because hours alone can exceed 64 bits once turned into ticks; the
    // clamp then works on the true value.
    const __int128 exact = ((__int128{hours} * 60 + minutes) * 60 + seconds) * ticksPerSecond;
    ticks = static_cast<std::int64_t>(std::clamp<__int128>(exact, INT64_MIN, INT64_MAX));
}

TimeSpan TimeSpan::FromSeconds(double seconds) {
    const double ticks = std::round(seconds * ticksPerSecond);
    // NaN would pass both comparisons below and reach the cast, which is undefined for it.
    if (std::isnan(ticks)) throw ArgumentError("A time span needs a number");
    // As a double this limit is rounded up to 2^63, the first value that no longer fits, hence the
    // comparison includes it.
    if (ticks >= 9223372036854775807.0) return Max();
    if (ticks <= -9223372036854775808.0) return Min();
    return TimeSpan(static_cast<std::int64_t>(ticks));
}

std::string TimeSpan::ToString(std::string_view form) const {
    // Pictures are filled from the size without its sign. The default form puts the minus in front
    // itself: -90 seconds give "-00:01:30". Callers with a picture of their own have to add the
    // sign.
    const TimeSpan size = ticks < 0 ? -*this : *this;
    if (form.empty()) {
        std::string text = ticks < 0 ? "-" : "";
        if (size.Days() != 0) text += std::to_string(size.Days()) + ".";
        return text + size.ToString(ticks % ticksPerSecond == 0 ? "hh:mm:ss" : "hh:mm:ss.fffffff");
    }
    return WritePicture(form, [&](char letter, int count) -> std::optional<std::string> {
        if (letter == 'd') return Padded(size.Days(), count);
        if (letter == 'h') return Padded(size.Hours(), count);
        return TimePart(size, letter, count);
    });
}

DateTime::DateTime(std::int64_t ticks, DateTimeKind kind) : ticks(ticks), kind(kind) {
    if (ticks < 0 || ticks > LastTick) throw ArgumentError("A time outside of the calendar");
}

DateTime::DateTime(int year, int month, int day, DateTimeKind kind)
    : ticks(TicksOfDay(year, month, day)), kind(kind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind)
    : DateTime(year, month, day, kind) {
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) {
        throw ArgumentError(Format("{0}:{1}:{2} is no time of day", hour, minute, second));
    }
    // The checked parts stay below one day, so the sum can't leave the day or the calendar.
    ticks += TimeSpan(hour, minute, second).Ticks();
}

DateTime DateTime::Max() {
    return DateTime(LastTick);
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    // A rough limit that keeps the multiplication below from overflowing. The exact range is
    // checked by the constructor.
    constexpr std::int64_t furthest = LastTick / TimeSpan::ticksPerSecond;
    if (seconds < -furthest || seconds > furthest) throw ArgumentError("A time outside of the calendar");
    return DateTime(UnixEpoch + seconds * TimeSpan::ticksPerSecond, DateTimeKind::Utc);
}

DateTime DateTime::ReadSystemClock() {
    const auto sinceEpoch = duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count();
    return DateTime(UnixEpoch + sinceEpoch / 100, DateTimeKind::Utc);
}

int DateTime::Year() const {
    return static_cast<int>(CalendarDay(ticks).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).day()));
}
int DateTime::DayOfYear() const {
    // January 1 is day 1, so February 1, 31 whole days later, is day 32.
    return static_cast<int>((ticks - TicksOfDay(Year(), 1, 1)) / TicksPerDay) + 1;
}
Velmora::DayOfWeek DateTime::DayOfWeek() const {
    return static_cast<Velmora::DayOfWeek>((ticks / TicksPerDay + 1) % 7);  // year 1 began on a Monday
}

DateTime DateTime::ToLocal() const {
    if (kind == DateTimeKind::Local) return *this;
    return DateTime(Clamp(ticks + OffsetAt(ticks)), DateTimeKind::Local);
}

DateTime DateTime::ToUtc() const {
    if (kind == DateTimeKind::Utc) return *this;
    // The offset depends on the result. The first guess is off by some hours at most, which matters only next
    // to a change of clocks; the second settles that.
    const std::int64_t guess = Clamp(ticks - OffsetAt(ticks));
    // Take clocks that go from one to two hours ahead at 01:00 UTC, and 01:30 local. The first
    // look reads 01:30 as UTC, finds two hours and guesses 23:30 of the day before. There the
    // offset is one hour, which gives the right 00:30.
    return DateTime(Clamp(ticks - OffsetAt(guess)), DateTimeKind::Utc);
}

std::int64_t DateTime::UnixSeconds() const {
    const std::int64_t sinceEpoch = ToUtc().ticks - UnixEpoch;
    return sinceEpoch / TimeSpan::ticksPerSecond;
}

DateTime DateTime::operator+(TimeSpan span) const {
    std::int64_t sum;
    // Spans may be as large as Max(), so the sum itself can overflow before the constructor gets
    // to check the range.
    if (__builtin_add_overflow(ticks, span.Ticks(), &sum))
        throw ArgumentError("A time outside of the calendar");
    return DateTime(sum, kind);
}

DateTime DateTime::AddMonths(int months) const {
    // Counts months from January of year 0, so that division and remainder give year and month
    // back. January 31, 2021 plus one month is 24253: year 2021, remainder 1, thus February, and
    // the day is lowered to 28.
    const std::int64_t month = std::int64_t{Year()} * 12 + Month() - 1 + months;
    if (month < 12 || month >= 10'000 * 12) throw ArgumentError("A time outside of the calendar");
    const int newYear = static_cast<int>(month / 12), newMonth = static_cast<int>(month % 12) + 1;
    const DateTime date(newYear, newMonth, std::min(Day(), DaysInMonth(newYear, newMonth)), kind);
    return date + TimeOfDay();
}

std::string DateTime::ToString(std::string_view form) const {
    if (form.empty()) return ToString("MM/dd/yyyy HH:mm:ss");
    if (form == "o") {
        std::string text = ToString("yyyy-MM-ddTHH:mm:ss.fffffff");
        if (kind == DateTimeKind::Utc) text += "Z";
        if (kind == DateTimeKind::Local) {
            // Subtraction ignores the kinds, so the same moment on both clocks differs by just the
            // zone's offset.
            const TimeSpan offset = *this - ToUtc();
            text += (offset < TimeSpan() ? "-" : "+") + offset.ToString("hh:mm");
        }
        return text;
    }
    return WritePicture(form, [&](char letter, int count) -> std::optional<std::string> {
        switch (letter) {
            case 'y':
                // One or two letters give the year within its century, 2021 as "21"; more give all
                // of it.
                return Padded(count <= 2 ? Year() % 100 : Year(), count);
            case 'M':
                return Padded(Month(), count);
            case 'd':
                return Padded(Day(), count);
            case 'H':
                return Padded(Hour(), count);
            case 'h':
                // Maps 0 to 12 and 13 to 1, as a twelve-hour clock shows them.
                return Padded((Hour() + 11) % 12 + 1, count);
            case 't':
                return std::string(Hour() < 12 ? "AM" : "PM").substr(0, count);
            default:
                return TimePart(TimeOfDay(), letter, count);
        }
    });
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    const auto year = TakeDigits(text, 4, 4);
    const bool hasMonth = Take(text, '-');
    const auto month = TakeDigits(text, 1, 2);
    const bool hasDay = Take(text, '-');
    const auto day = TakeDigits(text, 1, 2);
    if (!year || !hasMonth || !month || !hasDay || !day) return std::nullopt;

    // A date without a time means midnight.
    std::optional<int> hour = 0, minute = 0, second = 0;
    std::int64_t fraction = 0;
    if (Take(text, 'T') || Take(text, ' ')) {
        hour = TakeDigits(text, 1, 2);
        if (!Take(text, ':')) return std::nullopt;
        minute = TakeDigits(text, 2, 2);
        if (Take(text, ':')) second = TakeDigits(text, 2, 2);
        if (Take(text, '.')) {
            const std::size_t before = text.size();
            const auto digits = TakeDigits(text, 1, 7);
            if (!digits) return std::nullopt;
            fraction = *digits;
            // Scales the digits to ticks by the number that was read: ".25" gives 25 from two
            // digits, and five more zeros make 2500000 ticks, a quarter second.
            for (std::size_t count = before - text.size(); count < 7; count++) fraction *= 10;
            while (!text.empty() && text[0] >= '0' && text[0] <= '9') text.remove_prefix(1);
        }
    }
    if (!hour || !minute || !second) return std::nullopt;

    std::optional<std::int64_t> offset;
    auto kind = DateTimeKind::Unspecified;
    if (Take(text, 'Z')) {
        kind = DateTimeKind::Utc;
    } else if (text.starts_with('+') || text.starts_with('-')) {
        const int sign = Take(text, '-') ? -1 : 1;
        Take(text, '+');
        const auto hours = TakeDigits(text, 2, 2);
        Take(text, ':');
        const auto minutes = TakeDigits(text, 2, 2);
        if (!hours || *hours > 14 || !minutes || *minutes > 59) return std::nullopt;
        // Set for a numeric zone but not for "Z". That decides the kind of the result: "+00:00" is
        // turned into local time, "Z" stays UTC.
        offset = sign * TimeSpan(*hours, *minutes, 0).Ticks();
        kind = DateTimeKind::Utc;
    }
    if (!text.empty()) return std::nullopt;

    try {
        // The constructor refuses what has the right shape but doesn't exist, such as February 30
        // or hour 24, and the catch turns that into an empty result.
        const DateTime face =
            DateTime(*year, *month, *day, *hour, *minute, *second, kind) + TimeSpan(fraction);
        // 14:05 at "+02:00" becomes 12:05 UTC and then the local time of that moment.
        return offset ? (face - TimeSpan(*offset)).ToLocal() : face;
    } catch (const ArgumentError&) {
        return std::nullopt;
    }
}

int DaysInMonth(int yearNumber, int monthNumber) {
    // Lets the calendar find the month's last day, leap years included: February 2024 gives 29.
    const auto last = year(yearNumber) / month(static_cast<unsigned>(monthNumber)) / std::chrono::last;
    if (!last.ok()) throw ArgumentError(Format("There is no month {0}", monthNumber));
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

void SetLocalTimeZone(TimeZone zone) {
    // The same lock that OffsetAt takes, so the zone can't be replaced while another thread is
    // calling it.
    std::lock_guard guard(TheLocalZone().lock);
    TheLocalZone().zone = std::move(zone);
}

}  // namespace Velmora
