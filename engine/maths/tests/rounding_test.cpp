/*
 * Checks conversions to whole numbers at the edges of the target types, where a plain cast would
 * be undefined, and how halves are rounded.
 */
#include "engine/maths/rounding.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

TEST(Rounding, KeepsWithinTheTargetType) {
    EXPECT_EQ(Truncate<std::int32_t>(-2.9f), -2);
    EXPECT_EQ(Truncate<std::int32_t>(3e9f), std::numeric_limits<std::int32_t>::max());
    EXPECT_EQ(Truncate<std::int32_t>(-3e9), std::numeric_limits<std::int32_t>::min());
    // Just inside the limit, so only the fraction goes. It has to be a double, as a float can't
    // hold it.
    EXPECT_EQ(Truncate<std::int32_t>(2147483646.5), 2147483646);
    EXPECT_EQ(Truncate<std::uint64_t>(-0.5f), 0u);
    EXPECT_EQ(Truncate<std::uint64_t>(-7.0f), 0u);
    EXPECT_EQ(Truncate<std::uint64_t>(1e30f), std::numeric_limits<std::uint64_t>::max());
    // NaN compares false with everything, so no limit would catch it.
    EXPECT_EQ(Truncate<std::uint64_t>(std::nanf("")), 0u);
}

TEST(Rounding, SendsHalvesToTheEvenNeighbour) {
    EXPECT_EQ(Round<std::int32_t>(2.5f), 2);
    EXPECT_EQ(Round<std::int32_t>(3.5), 4);
    EXPECT_EQ(Round<std::int32_t>(-2.5), -2);
    // Above the half, so the nearest number wins and evenness plays no part.
    EXPECT_EQ(Round<std::uint64_t>(4.51f), 5u);
}

}  // namespace
}  // namespace Velmora
