/*
 * Checks the store's data rules through tables of cases: when calendar windows open and start, how
 * a number meets its bounds, how a reward grows with the player, and how item references are read.
 * Each test states inputs beside the expected result and runs them in one loop or a few direct
 * calls. The helpers At and Window build times and rows for the calendar test, while the other
 * tests fill their records directly. No state passes between tests.
 */
#include <gtest/gtest.h>

#include "store/bridges/player_data_bridge.h"
#include "store/database/item_count.h"
#include "store/database/store_records.h"
#include "store/shop/calendar_windows.h"

namespace Velmora {
namespace {

// Takes a time down to the minute and adds zero seconds and the UTC mark. The parse result is
// dereferenced unchecked, so a case must pass a well-formed date and time.
DateTime At(const std::string& text) {
    return *DateTime::Parse(text + ":00Z");
}

GameStoreRequirementsStaticData Window(RequirementType type, std::vector<std::string> days, std::string time,
                                       float hours) {
    GameStoreRequirementsStaticData row;
    row.requirementType = type;
    // The first day is copied before the list is moved from on the next line; swapping the two
    // would read a moved-from vector.
    row.startDate = days.empty() ? "" : days[0];
    row.startDays = std::move(days);
    row.startTime = std::move(time);
    row.hourDuration = hours;
    return row;
}

TEST(StoreCalendar, WindowsAreOpenBetweenTheirEndsAndKnowTheirStart) {
    const auto weekly = RequirementType::RecurringDayOfWeek;
    const auto monthly = RequirementType::RecurringDayOfMonth;
    // "Funday" is no weekday and is skipped, while "saturday" counts despite its small letter. The
    // window runs from Saturday 10:00 to Monday 10:00 with both ends excluded: at the opening
    // minute it is still closed, and at the closing minute the start is already next Saturday's.
    const auto weekend = Window(weekly, {"Funday", "saturday"}, "10:00", 48);
    // The days are out of order and one is unreadable. After the 1st has run its 24 hours the next
    // start is the 15th, and from the 20th of December it is the 1st of January.
    const auto paydays = Window(monthly, {"15", "x", "1"}, "0:00", 24);
    // A dated window doesn't recur, so after it has closed its start stays the same day.
    const auto dated = Window(RequirementType::DateTime, {"2024-05-01"}, "9:30", 24);
    const struct {
        GameStoreRequirementsStaticData row;
        std::string now;
        bool isOpen;
        std::string start;
    } cases[] = {
        // The 4th of May 2024 was a Saturday.
        {weekend, "2024-05-04 10:00", false, "2024-05-04 10:00"},
        {weekend, "2024-05-04 10:01", true, "2024-05-04 10:00"},
        {weekend, "2024-05-05 09:00", true, "2024-05-04 10:00"},
        {weekend, "2024-05-06 10:00", false, "2024-05-11 10:00"},
        {Window(weekly, {"6"}, "10:00", 0), "2024-05-04 10:01", false, "2024-05-11 10:00"},
        {Window(weekly, {"Saturday"}, "24:00", 48), "2024-05-05 09:00", false, ""},
        {Window(weekly, {}, "10:00", 48), "2024-05-05 09:00", false, ""},
        {paydays, "2024-05-01 00:01", true, "2024-05-01 00:00"},
        {paydays, "2024-05-02 12:00", false, "2024-05-15 00:00"},
        {paydays, "2024-12-20 12:00", false, "2025-01-01 00:00"},
        {Window(monthly, {"30"}, "12:00", 72), "2024-05-02 12:00", true, "2024-04-30 12:00"},
        {Window(monthly, {"1"}, "0:00", 1), "2024-05-01 12:00", false, "2024-06-01 00:00"},
        {dated, "2024-05-01 09:31", true, "2024-05-01 09:30"},
        {dated, "2024-05-02 09:30", false, "2024-05-01 09:30"},
        {Window(RequirementType::DateTime, {"1.5.2024"}, "9:30", 1e30f), "2024-05-01 09:31", false, ""},
        {Window(RequirementType::DateTime, {"2024-05-01"}, "9:30", 1e30f), "9000-01-01 00:00", true,
         "2024-05-01 09:30"},
    };
    for (const auto& [row, now, isOpen, start] : cases) {
        SCOPED_TRACE(row.startDate + " at " + now);
        EXPECT_EQ(CalendarWindows::IsOpen(row, At(now)), isOpen);
        // An empty start in the table stands for DateTime::Min(), the answer when no day or time
        // is usable, such as "24:00" or an empty day list.
        EXPECT_EQ(CalendarWindows::StartTime(row, At(now)).ToString(),
                  (start.empty() ? DateTime::Min() : At(start)).ToString());
    }
}

TEST(StoreRequirements, AHighValueBelowTheLowOneIsNoBound) {
    // Both bounds are inclusive, and equal bounds accept just that value. With low 5 and high 0
    // the upper bound is dropped but the lower one still holds: 1e9 passes and 4 doesn't.
    const struct {
        float low, high, value;
        bool holds;
    } cases[] = {{5, 5, 5, true},  {5, 5, 6, false}, {5, 0, 1e9f, true},
                 {5, 0, 4, false}, {1, 3, 3, true},  {1, 3, 4, false}};
    for (const auto& [low, high, value, holds] : cases) {
        GameStoreRequirementsStaticData row;
        row.numberLow = low;
        row.numberHigh = high;
        EXPECT_EQ(row.ValidateValueRequirement(value), holds) << low << " " << high << " " << value;
    }
}

TEST(StoreContent, AmountsGrowWithThePlayerAndNeverWrap) {
    const PlayerDataSnapshot player{CityType::Paris, {{CityType::Paris, 3}}, 1000, 301, true};
    const struct {
        int base;
        ScaleType scale;
        float factor;
        int multiplier;
        const PlayerDataSnapshot* snapshot;
        std::uint64_t total;
        // Zero switches either setting off. A limit of 400 caps the rent of 1000, giving 100 + 0.5
        // * 400 = 300. Below fullFrom the growth shrinks with the square of the share reached:
        // 1000 of 2000 leaves a quarter of 500, so 225 in total.
        float limit = 0, fullFrom = 0;
    } cases[] = {
        {100, ScaleType::RentPerHourCurrentCity, 0.5f, 2, &player, 500},
        {100, ScaleType::RentPerHourCurrentCity, 0.5f, 2, nullptr, 200},
        {100, ScaleType::RentPerHourTotal, 0.5f, 1, &player, 600},
        {100, ScaleType::RentPerHourTotal, 0.5f, 1, &player, 300, 400},
        {100, ScaleType::RentPerHourTotal, 0.5f, 1, &player, 600, 0, 1000},
        {100, ScaleType::RentPerHourTotal, 0.5f, 1, &player, 225, 0, 2000},
        {100, ScaleType::RentPerHourTotal, 0.5f, 1, &player, 131, 0, 4000},
        {0, ScaleType::PlayerLevel, 1.5f, 1, &player, 4},
        {50'000'000, ScaleType::None, 0, 50, &player, 2'500'000'000},
        {-5, ScaleType::None, 0, 1, &player, 0},
        {5, ScaleType::RentPerHourTotal, -1, 1, &player, 0},
    };
    // Fractions go before the multiplier applies: 100 + 0.5 * 301 = 250.5 becomes 250, then 500.
    // Without a snapshot just base times multiplier remains. The product 2,500,000,000 doesn't fit
    // a signed 32-bit integer, and negative sums end at 0.
    for (const auto& test : cases) {
        GameStoreContentStaticData line;
        line.baseCount = test.base;
        line.scaleType = test.scale;
        line.scaleFactor = test.factor;
        line.scaleLimit = test.limit;
        line.scaleFullFrom = test.fullFrom;
        line.countMultiplier = test.multiplier;
        EXPECT_EQ(line.CalculateTotalCount(test.snapshot), test.total);
    }
}

TEST(StoreContent, ReferencesCountOnceUnlessTheySayOtherwise) {
    std::string read;
    // Blank entries are skipped and spaces around an id are cut. A missing count and an unreadable
    // one such as "many" both become 1.
    for (const ItemCount& entry : ItemCount::ParseCountedItemList({" 12:3", "", "Soft_S", "Hard:many"}, ':'))
        read += Format("{0}*{1} ", entry.itemId, entry.count);
    EXPECT_EQ(read, "12*3 Soft_S*1 Hard*1 ");
    EXPECT_EQ(ItemCount::ParseCountedItemList("A:2, B", ',', ':').at(1).itemId, "B");
    // An empty text as a whole throws, unlike an empty entry within a list.
    EXPECT_THROW(ItemCount::ParseCountedItemList("", ',', ':'), ArgumentError);
}

}  // namespace
}  // namespace Velmora
