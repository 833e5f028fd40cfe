/*
 * Checks TimeSpan and DateTime against fixed values: parts and text, calendar steps, limits, zone
 * changes and parsing. Tests that need a local zone use the LocalTime fixture, which installs its
 * own rule, so their results don't depend on the machine's zone.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"
#include "engine/base/format.h"

namespace Velmora {
namespace {

constexpr auto utc = DateTimeKind::Utc;
constexpr auto local = DateTimeKind::Local;

// An hour ahead of UTC, two from the end of March on.
struct LocalTime : testing::Test {
    LocalTime() {
        // The change comes at 1:00 UTC, when the local clock jumps from 2:00 to 3:00.
        SetLocalTimeZone(
            [](DateTime time) { return TimeSpan(time < DateTime(2021, 3, 28, 1, 0, 0) ? 1 : 2, 0, 0); });
    }
    // The zone is shared state, so it is reset for the tests that follow.
    ~LocalTime() override { SetLocalTimeZone({}); }
};

TEST(TimeSpan, HasPartsAndText) {
    const TimeSpan span = TimeSpan::FromDays(-2) - TimeSpan(3, 4, 5) - TimeSpan::FromMilliseconds(250);
    EXPECT_EQ(span.ToString(), "-2.03:04:05.2500000");
    // Parts carry the sign of the whole span.
    EXPECT_EQ(span.Hours(), -3);
    // hh counts hours within the day: 27 hours are one day and 3 hours.
    EXPECT_EQ(Format("{0:hh\\:mm\\:ss}", TimeSpan(27, 4, 5)), "03:04:05");
    // A span too large stops at the maximum instead of throwing or wrapping round, unlike a
    // DateTime, which throws.
    EXPECT_EQ(TimeSpan::FromSeconds(1e300), TimeSpan::Max());
    EXPECT_EQ(TimeSpan::Max() - TimeSpan(-1), TimeSpan::Max());
    EXPECT_EQ(TimeSpan(INT64_MAX, 0, 0), TimeSpan::Max());
}

TEST(DateTime, CountsTheCalendar) {
    const DateTime time(2024, 2, 29, 23, 59, 58, utc);
    EXPECT_EQ(time.Ticks(), 638448479980000000);
    EXPECT_EQ(time.UnixSeconds(), 1709251198);
    EXPECT_EQ(DateTime::FromUnixSeconds(1709251198), time);
    EXPECT_EQ(time.DayOfWeek(), DayOfWeek::Thursday);
    // 31 days of January and 29 of February.
    EXPECT_EQ(time.DayOfYear(), 60);
    EXPECT_EQ(time.Date(), DateTime(2024, 2, 29));
    EXPECT_EQ((time + TimeSpan(0, 0, 2)).ToString("o"), "2024-03-01T00:00:00.0000000Z");
    // 2023 has no February 29, so the day falls back to the last of the month.
    EXPECT_EQ(time.AddMonths(-12), DateTime(2023, 2, 28, 23, 59, 58));
    EXPECT_EQ(time.ToString("M/d/yyyy h:mm:ss tt"), "2/29/2024 11:59:58 PM");
    EXPECT_EQ(DateTime::Max().ToString("o"), "9999-12-31T23:59:59.9999999");
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentError);
    EXPECT_THROW(DateTime::Max() + TimeSpan(1), ArgumentError);
    EXPECT_THROW(time.AddMonths(INT32_MAX), ArgumentError);
}

TEST_F(LocalTime, FollowsTheZone) {
    // The last second before the change and the first after it, 1:59:59 and 3:00:00 local, must
    // both find their way back.
    for (const DateTime time : {DateTime(2021, 3, 28, 0, 59, 59, utc), DateTime(2021, 3, 28, 1, 0, 0, utc)}) {
        EXPECT_EQ(time.ToLocal().ToUtc(), time);
    }
    EXPECT_EQ(DateTime(2021, 3, 28, 1, 0, 0, utc).ToLocal().ToString("o"),
              "2021-03-28T03:00:00.0000000+02:00");
    // A time without a kind is taken as local, here one hour ahead of UTC.
    EXPECT_EQ(DateTime(2021, 1, 1).ToUtc(), DateTime(2020, 12, 31, 23, 0, 0));
    // An hour earlier can't be represented, so the result stays at the minimum.
    EXPECT_EQ(DateTime::Min().ToUtc(), DateTime::Min());
}

TEST_F(LocalTime, ReadsItsOwnTextAndShorterOnes) {
    // In the second case 12:00 at +05:30 is 6:30 UTC, thus 7:30 local in winter. Texts without a
    // zone give a time without a kind.
    const struct {
        const char* text;
        DateTime expected;
    } cases[] = {
        {"2021-03-01T12:00:00.0000000Z", DateTime(2021, 3, 1, 12, 0, 0, utc)},
        {"2021-03-01T12:00:00.5+05:30", DateTime(2021, 3, 1, 7, 30, 0, local) + TimeSpan::FromSeconds(0.5)},
        {"2021-03-01 9:05", DateTime(2021, 3, 1, 9, 5, 0)},
        {"2021-03-01", DateTime(2021, 3, 1)},
    };
    for (const auto& [text, expected] : cases) {
        const auto time = DateTime::Parse(text);
        ASSERT_TRUE(time) << text;
        EXPECT_EQ(*time, expected) << text;
        // Checked on its own, since times of different kinds can compare equal, as the UTC results
        // above do with values built without a kind.
        EXPECT_EQ(time->Kind(), expected.Kind()) << text;
        EXPECT_EQ(DateTime::Parse(time->ToString("o")), time);
    }
    // Among these are a day that doesn't exist, a "T" or a point with nothing behind it, letters
    // after the zone, and a moment that in UTC lies before the minimum.
    for (const char* wrong : {"", "2021-02-30", "2021-03-01T", "2021-03-01T25:00:00", "2021-03-01T12:00:00.Z",
                              "2021-03-01T12:00:00Zebra", "0001-01-01T00:00:00+01:00"}) {
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
    }
}

}  // namespace
}  // namespace Velmora
