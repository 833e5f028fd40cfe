/*
 * Turns enum values into names and back, and combines flags, on enums with awkward values: a
 * negative one, the top bit, and one at 1000 that comes with a range of its own. The
 * specializations stand before the tests because they must be declared before their first use.
 */
#include "engine/base/enum.h"

#include <gtest/gtest.h>

namespace Velmora {

enum class Sides : std::uint32_t { None = 0, Left = 1, Right = 2, Both = 3, Far = 1u << 31 };
template <>
inline constexpr bool isFlags<Sides> = true;

enum class Floor { Ground = 0, Roof = 1000 };
template <>
inline constexpr EnumRange enumRange<Floor> = {0, 1000};

namespace {

// A template around the enum puts commas, brackets and colons into its full name, none of which
// may leak into "Odd".
template <class First, class Second>
struct Pair {
    enum class Kind : std::int8_t { Odd = -1, Even = 4, Last = 127 };
};
using Kind = Pair<int, Pair<long, char>>::Kind;

TEST(Enum, KnowsItsNames) {
    EXPECT_EQ(EnumName(Kind::Odd), "Odd");
    EXPECT_EQ(EnumName(static_cast<Kind>(5)), "5");
    EXPECT_EQ(EnumParse<Kind>("Last"), Kind::Last);
    EXPECT_EQ(EnumParse<Kind>("last"), std::nullopt);
    EXPECT_EQ(EnumParse<Kind>(""), std::nullopt);
    EXPECT_EQ(EnumParse<Kind>("Odd, Even"), std::nullopt);
    EXPECT_EQ(EnumValues<Kind>(), (std::vector{Kind::Odd, Kind::Even, Kind::Last}));
    EXPECT_EQ(EnumValues<Floor>(), (std::vector{Floor::Ground, Floor::Roof}));
}

TEST(Enum, CombinesFlags) {
    const auto all = static_cast<Sides>(3u | 1u << 31);
    EXPECT_EQ(EnumName(Sides::None), "None");
    EXPECT_EQ(EnumName(all), "Both, Far");
    // 5 is Left plus 4, and 4 has no name, so the whole value reads as a number instead of "Left,
    // 4".
    EXPECT_EQ(EnumName(static_cast<Sides>(5)), "5");
    EXPECT_EQ(EnumParse<Sides>("Left, Right, Far"), all);
    EXPECT_EQ(EnumParse<Sides>("Left,"), std::nullopt);

    EXPECT_TRUE(HasEither(Sides::Left, Sides::Both));
    EXPECT_FALSE(HasBoth(Sides::Left, Sides::Both));
    EXPECT_TRUE(HasBoth(all, Sides::None) && !HasEither(all, Sides::None));
    Sides status = Sides::Left;
    Add(status, Sides::Far);
    EXPECT_EQ(status, Sides::Left | Sides::Far);
    Remove(status, Sides::Both);
    EXPECT_EQ(status, Sides::Far);
}

}  // namespace
}  // namespace Velmora
