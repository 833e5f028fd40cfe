/*
 * Checks how an EnumArray with six slots serves an enumeration of four values, including reads of
 * empty slots and the errors for a value or a slot that the enumeration lacks.
 */
#include <gtest/gtest.h>

#include "spare/core/containers/enum_array.h"

namespace Velmora {
namespace {

enum class Status { Unavailable, InProgress, PendingReward, Completed };

TEST(EnumArray, KeepsContentPerValue) {
    EnumArray6<Status, std::string> missions;
    EXPECT_EQ(missions.Count(), 4);
    missions.Set(Status::Completed, "old");
    missions.Set(Status::InProgress, "new");
    missions.Set(Status::Unavailable, "old");
    // Clearing slot 0 also resets its content, so the search for "old" below finds slot 3 first.
    missions.ClearAt(Status::Unavailable);

    std::string walked;
    for (const auto& [status, content] : missions)
        walked += std::to_string(static_cast<int>(status)) + content;
    EXPECT_EQ(walked, "1new3old");
    EXPECT_EQ(missions[Status::PendingReward], "");
    EXPECT_FALSE(missions.IsValid(Status::PendingReward));
    EXPECT_EQ(missions[3], "old");
    // Slot 6 lies past the last slot, 5, yet reading it gives the default content.
    EXPECT_EQ(missions[6], "");
    EXPECT_EQ(missions.IndexOf("old"), 3);
    EXPECT_EQ(missions.IndexOf("other"), -1);
    EXPECT_THROW(missions.Set(Status(9), "x"), ArgumentError);
    EXPECT_THROW(missions.GetAccessor(4), IndexError);

    std::array<std::string, 4> copy;
    missions.CopyTo(copy);
    EXPECT_EQ(copy, (std::array<std::string, 4>{"", "new", "", "old"}));
}

}  // namespace
}  // namespace Velmora
