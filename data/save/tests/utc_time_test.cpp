/*
 * Checks that a UTC moment survives being stored on one local clock and read on another, by
 * switching the time zone between the two steps.
 */
#include "data/save/utc_time.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "core/time/time_service.h"

using namespace Velmora;

namespace {

class UtcTime : public testing::Test {
protected:
    ~UtcTime() override { SetLocalTimeZone({}); }

    void MoveTo(double hoursAhead) {
        SetLocalTimeZone([=](DateTime) { return TimeSpan::FromHours(hoursAhead); });
        const auto clock = std::make_shared<LocalTimeServiceProvider>();
        clock->Startup();
        clock->Shutdown();
    }

    TestGame game;
    const DateTime noon{2024, 5, 1, 12, 0, 0, DateTimeKind::Utc};
};

TEST_F(UtcTime, IsStoredAsTheClockShowsItAndReadAnywhere) {
    MoveTo(2);
    const Timestamp stored = StoreUtc(noon);
    const UtcOffset offset = CurrentUtcOffset();
    EXPECT_EQ(stored.ToDateTime().Hour(), 14);

    MoveTo(-5);
    EXPECT_EQ(ReadUtc(stored, offset, {}), noon);
    // Without an offset the reader's own clock counts: 14:00 on a clock five hours behind is 19:00
    // UTC, seven hours after noon.
    EXPECT_EQ(ReadUtc(stored, {}, {}), noon + TimeSpan::FromHours(7)) << "a record from before";
    EXPECT_EQ(ReadUtc({}, offset, noon), noon);
}

TEST_F(UtcTime, NeverStaysNever) {
    // Once ahead of UTC and once behind, so that a shift in either direction would show.
    for (const double hours : {2.0, -2.0}) {
        MoveTo(hours);
        EXPECT_EQ(ReadUtc(StoreUtc(DateTime::Min()), CurrentUtcOffset(), noon), DateTime::Min());
    }
}

}  // namespace
