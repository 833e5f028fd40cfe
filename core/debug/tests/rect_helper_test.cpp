/*
 * Checks with sums that can be done by hand how rectangles are divided by weights and fixed sizes
 * and how strips are cut off, including what is left of the rectangle that was passed in.
 */
#include "core/debug/rect_helper.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"

namespace Velmora {
namespace {

using namespace RectHelper;

std::vector<float> Widths(const std::vector<Rect>& parts) {
    std::vector<float> widths;
    for (const Rect& part : parts) widths.push_back(part.size.x);
    return widths;
}

TEST(RectHelper, SplitsByWeightsAndFixedSizes) {
    Rect row{{5, 0}, {200, 20}};
    // The fixed sizes take 100 + 10 + 60 = 170 of 200, and the only weight gets the other 30.
    const auto parts = SplitX(row, {10, FixedSize(100), FixedSize(10), FixedSize(60)});
    EXPECT_EQ(Widths(parts), (std::vector<float>{30, 100, 10, 60}));
    EXPECT_EQ(parts[2], (Rect{{135, 0}, {10, 20}}));
    EXPECT_EQ(row, (Rect{{205, 0}, {0, 20}}));

    Rect narrow{{0, 0}, {40, 20}};
    // Here 30 + 50 = 80 is asked of a width of 40, so both are halved, the weight being treated
    // like a size.
    EXPECT_EQ(Widths(SplitX(narrow, {30, FixedSize(50)})), (std::vector<float>{15, 25}));
    Rect square{{0, 0}, {100, 100}};
    EXPECT_EQ(SplitY(square, 4)[3], (Rect{{0, 75}, {100, 25}}));
    EXPECT_THROW(Split(square, {1, 2}, {1}), ArgumentError);

    SplitHelper helpers[] = {Vector2(0, 1), Vector2(0, 3)};
    Rect column{{0, 0}, {10, 40}};
    Split(column, helpers);
    EXPECT_EQ(helpers[1].rect, (Rect{{0, 10}, {10, 30}}));
}

TEST(RectHelper, CutsStripsOff) {
    Rect rect{{0, 0}, {100, 20}};
    // TrimX cuts from the right end and TruncateX from the left, which leaves 100 - 30 - 10 = 60
    // from x = 10.
    EXPECT_EQ(TrimX(rect, 30), (Rect{{70, 0}, {30, 20}}));
    EXPECT_EQ(TruncateX(rect, 10), (Rect{{0, 0}, {10, 20}}));
    EXPECT_EQ(rect, (Rect{{10, 0}, {60, 20}}));
    // Only 20 is there to cut, so the strip gets 20 and the rest has no height.
    EXPECT_EQ(TruncateY(rect, 99), (Rect{{10, 0}, {60, 20}}));
    EXPECT_EQ(rect, (Rect{{10, 20}, {60, 0}}));
    EXPECT_EQ(Inflate({{10, 10}, {100, 50}}, 8), (Rect{{2, 2}, {116, 66}}));
    // The point lies 3 to the left of the rectangle and 12 - 10 = 2 beyond its other end in y; a
    // point inside gives zero.
    EXPECT_EQ(Distance({{0, 0}, {10, 10}}, {-3, 12}), Vector2(-3, 2));
    EXPECT_EQ(Distance({{0, 0}, {10, 10}}, {4, 6}), Vector2(0, 0));
}

}  // namespace
}  // namespace Velmora
