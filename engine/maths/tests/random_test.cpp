/*
 * Checks that seeds repeat, that results keep to their ranges, that a script sets exact results
 * and that identifiers have their form. Since the seeds are fixed, the first two tests do the same
 * in each run.
 */
#include "engine/maths/random.h"

#include <gtest/gtest.h>

#include <set>

namespace Velmora {
namespace {

TEST(Random, RepeatsWithItsSeedAndCoversItsRange) {
    Random first(42), second(42);
    std::set<int> seen;
    for (int i = 0; i < 1000; i++) {
        const int number = first.Range(-2, 3);
        EXPECT_EQ(number, second.Range(-2, 3));
        second.Guid();  // doesn't disturb the order
        seen.insert(number);
        const double share = first.NextDouble();
        EXPECT_EQ(share, second.NextDouble());
        EXPECT_TRUE(share >= 0 && share < 1);
    }
    EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(first.Range(7, 7), 7);
    // No result is checked: this only runs the widest span, 2^32 - 1 numbers.
    first.Range(INT32_MIN, INT32_MAX);
}

TEST(Random, FollowsAScript) {
    Random random(1);
    random.Script({0, 1, 0.5, 1, 0.5, 1});
    EXPECT_EQ(random.Range(10, 20), 10);
    // The highest result, as 20 itself is excluded; the float range below does reach its end.
    EXPECT_EQ(random.Range(10, 20), 19);
    EXPECT_EQ(random.Range(2.0f, 4.0f), 3.0f);
    EXPECT_EQ(random.Range(0.1f, 0.7f), 0.7f);
    EXPECT_EQ(random.NextDouble(), 0.5);
    EXPECT_LT(random.NextDouble(), 1);
    // The six scripted draws are used up, and the generator goes on as if it were fresh.
    EXPECT_EQ(random.Range(0, 1 << 30), Random(1).Range(0, 1 << 30));
}

TEST(Random, MakesIdentifiers) {
    const std::string id = SharedRandom().Guid();
    ASSERT_EQ(id.size(), 36u);
    // Two groups of 8 and 4 digits with their dashes come before the version; the variant follows
    // at 19.
    EXPECT_EQ(id[14], '4');
    EXPECT_NE(std::string("89ab").find(id[19]), std::string::npos);
    EXPECT_NE(id, SharedRandom().Guid());
}

}  // namespace
}  // namespace Velmora
