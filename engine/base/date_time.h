#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

// A length of time in ticks of 100 nanoseconds; may be negative. What doesn't fit is clamped.
class TimeSpan {
public:
    static constexpr std::int64_t ticksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    explicit constexpr TimeSpan(std::int64_t ticks) : ticks(ticks) {}
    TimeSpan(std::int64_t hours, std::int64_t minutes, std::int64_t seconds);

    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMilliseconds(double milliseconds) { return FromSeconds(milliseconds / 1000); }
    static constexpr TimeSpan Min() { return TimeSpan(INT64_MIN); }
    static constexpr TimeSpan Max() { return TimeSpan(INT64_MAX); }

    constexpr std::int64_t Ticks() const { return ticks; }
    double TotalHours() const { return TotalSeconds() / 3600; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }
    double TotalMilliseconds() const { return static_cast<double>(ticks) / (ticksPerSecond / 1000); }

    // The parts of "2 days 03:04:05", all negative in a negative span.
    int Days() const { return static_cast<int>(ticks / ticksPerSecond / 86400); }
    int Hours() const { return static_cast<int>(ticks / ticksPerSecond / 3600 % 24); }
    int Minutes() const { return static_cast<int>(ticks / ticksPerSecond / 60 % 60); }
    int Seconds() const { return static_cast<int>(ticks / ticksPerSecond % 60); }
    int Milliseconds() const { return static_cast<int>(ticks / (ticksPerSecond / 1000) % 1000); }

    TimeSpan operator-() const { return TimeSpan() - *this; }
    TimeSpan operator+(TimeSpan other) const {
        std::int64_t sum;
        return __builtin_add_overflow(ticks, other.ticks, &sum) ? Furthest() : TimeSpan(sum);
    }
    TimeSpan operator-(TimeSpan other) const {
        std::int64_t difference;
        if (!__builtin_sub_overflow(ticks, other.ticks, &difference)) return TimeSpan(difference);
        return other.ticks < 0 ? Max() : Min();
    }
    TimeSpan operator*(double factor) const { return FromSeconds(TotalSeconds() * factor); }
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    auto operator<=>(const TimeSpan&) const = default;

    // "2.03:04:05.5000000", days and fraction only where there are any. A form is a picture such as
    // "hh\\:mm\\:ss".
    std::string ToString(std::string_view form = {}) const;

private:
    TimeSpan Furthest() const { return ticks < 0 ? Min() : Max(); }

    std::int64_t ticks = 0;
};

enum class DateTimeKind { Unspecified, Utc, Local };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A moment of the calendar, from year 1 to 9999, in ticks of 100 nanoseconds. Comparing and subtracting look
// at the clock face alone, so bring both sides to one kind first. Leaving the calendar's range throws.
class DateTime {
public:
    constexpr DateTime() = default;  // the first moment of year 1
    explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour, int minute, int second,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static DateTime Min() { return {}; }
    static DateTime Max();
    static DateTime FromUnixSeconds(std::int64_t seconds);  // in UTC
    // The machine's clock. Game code asks the clocks of the application, which tests can set.
    static DateTime ReadSystemClock();

    std::int64_t Ticks() const { return ticks; }
    DateTimeKind Kind() const { return kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    Velmora::DayOfWeek DayOfWeek() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return DateTime(ticks - TimeOfDay().Ticks(), kind); }  // at midnight
    TimeSpan TimeOfDay() const { return TimeSpan(ticks % (86400 * TimeSpan::ticksPerSecond)); }

    // The same clock face, declared to be of another kind.
    DateTime WithKind(DateTimeKind newKind) const { return DateTime(ticks, newKind); }
    // The same moment on another clock. An unspecified time counts as being of the other kind.
    DateTime ToLocal() const;
    DateTime ToUtc() const;
    std::int64_t UnixSeconds() const;  // the fraction dropped; what isn't UTC counts as local

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(ticks - other.ticks); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddMonths(int months) const;  // the last day of a shorter month in place of a missing one
    friend bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }
    friend auto operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }

    // "03/28/2021 14:05:00". The form "o" keeps everything: "2021-03-28T14:05:00.0000000Z"; other forms are
    // pictures: "yyyy-MM-dd HH:mm:ss", "M/d/yyyy h:mm:ss tt".
    std::string ToString(std::string_view form = {}) const;
    // Reads the form "o" and its shorter cousins: a date alone, a blank for the T, no or fewer decimals, no
    // zone. "Z" gives a UTC time, another zone ("+02:00") the local time of that moment.
    static std::optional<DateTime> Parse(std::string_view text);

private:
    std::int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

int DaysInMonth(int year, int month);

// How far local time is ahead of UTC at a UTC time. Tests put their own zone in place; an empty function
// brings the machine's back.
using TimeZone = std::function<TimeSpan(DateTime utc)>;
void SetLocalTimeZone(TimeZone zone);

}  // namespace Velmora
