/*
 * Checks the numeric helpers for motion, rounding, boxes, grid cells and hues. The motion tests
 * step a value frame by frame and compare where it ends, while the others compare single results.
 * Tolerances are used where float errors add up over steps or conversions, and exact equality
 * where a rule fixes the result.
 */
#include <gtest/gtest.h>

#include "core/util/color_helper.h"
#include "core/util/geometry.h"
#include "core/util/springs.h"

namespace Velmora {
namespace {

TEST(MathUtils, DampsAlikeAtAnyFrameRate) {
    float quick = 0, slow = 0;
    // Both loops cover one second, in 60 steps or in 10, and must end at the same place.
    for (int i = 0; i < 60; i++) quick = MathUtils::Damp(quick, 1, 2, 1 / 60.0f);
    for (int i = 0; i < 10; i++) slow = MathUtils::Damp(slow, 1, 2, 1 / 10.0f);
    EXPECT_NEAR(quick, slow, 1e-5f);
    EXPECT_EQ(MathUtils::Damp(3, 9, 5, 0), 3);
    // At a rate of 60 one short step reaches the goal exactly, while a time of zero or less leaves
    // the value alone.
    EXPECT_EQ(MathUtils::Damp(3, 9, 60, 0.01f), 9);
    EXPECT_EQ(MathUtils::Damp(3, 9, 5, -1), 3);
}

TEST(MathUtils, RoundsHalvesToEven) {
    EXPECT_EQ(MathUtils::Round(2.5, 0), 2);
    EXPECT_EQ(MathUtils::Round(-3.5, 0), -4);
    // Negative places count as none: rounding to tens would give 0 here.
    EXPECT_EQ(MathUtils::Round(1.235f, -1), 1);
    EXPECT_EQ(MathUtils::Round(0.126f, 2), 0.13f);
    // With the bounds the wrong way round, the last one wins.
    EXPECT_EQ(MathUtils::Clamp(5.0, 10.0, 0.0), 0);
    // 12.5 goes to the even 12, and 37.5 below to the even 38.
    EXPECT_EQ(ToPercent(0.125f), 12);
    EXPECT_EQ(ToPercent(0.375f), 38);
    EXPECT_EQ(ToBinary(5, 8), "00000101");
    EXPECT_EQ(ToBinary(5, 0), "");
}

TEST(Springs, ReachTheirGoalWithoutSwinging) {
    // The second spring has a scale of 1000. Its position must follow the plain spring's, while
    // its velocity is a thousand times as large.
    FloatSpring spring(0.3f, 0), scaled(0.3f, 1000, 0);
    for (int i = 0; i < 18; i++) {
        spring.Update(1, 1 / 60.0f);
        scaled.Update(1, 1 / 60.0f);
    }
    // 18 frames of 1/60 s make 0.3 s, the same number as the springs' first argument.
    EXPECT_NEAR(spring.Position(), 0.4025f, 1e-4f);
    EXPECT_NEAR(scaled.Position(), spring.Position(), 1e-4f);
    EXPECT_NEAR(scaled.Velocity(), spring.Velocity() * 1000, 0.1f);
    for (int i = 0; i < 600; i++) {
        spring.Update(1, 1 / 60.0f);
        // Checked on every frame, since a swing past the goal could have died down by the end.
        ASSERT_LE(spring.Position(), 1.0001f);
    }
    EXPECT_NEAR(spring.Position(), 1, 1e-3f);
    EXPECT_EQ(FloatSpring(1, -5, 0).Scale(), 0.001f);

    // Each axis has its own first argument, and the smaller it is, the further that axis gets in
    // the same 0.1 s.
    Vector3Spring vector(Vector3(0.1f, 1, 10), Vector3(0));
    vector.Update(Vector3(1), 0.1f);
    EXPECT_TRUE(vector.Position().x > vector.Position().y && vector.Position().y > vector.Position().z);
}

// The second part is half the size, so the box is one unit wide and touches a neighbour whose
// centre is 1 away.
Bounds Unit(float x, float y, float z) {
    return {{x, y, z}, Vector3(0.5f)};
}

TEST(Geometry, JoinsBoxesThatShareAFace) {
    // Along z the boxes reach from -0.5 to 2.5, which makes one box with its centre at 1 and a
    // half size of 1.5.
    std::vector<Bounds> row = {Unit(0, 0, 0), Unit(0, 0, 1), Unit(0, 0, 2)};
    BoundsHelpers::TryMergingBounds(row);
    EXPECT_EQ(row, (std::vector<Bounds>{{{0, 0, 1}, {0.5f, 0.5f, 1.5f}}}));

    // Whichever neighbour the first box joins, the result is too long to share a whole face with
    // the other. The two equal boxes don't join each other either, so four become three.
    std::vector<Bounds> corner = {Unit(0, 0, 0), Unit(1, 0, 0), Unit(0, 0, 1), Unit(0, 0, 1)};
    BoundsHelpers::TryMergingBounds(corner);
    EXPECT_EQ(corner.size(), 3u);

    // The second centre is 0.05 away, within the tolerance of 0.1, and the third box lies inside
    // the first.
    std::vector<Bounds> close = {
        {{0, 0, 0}, Vector3(1)}, {{0.05f, 0, 0}, Vector3(1)}, {{0, 0, 0}, Vector3(0.5f)}};
    BoundsHelpers::TrySimplifyBounds(close, 0.1f);
    EXPECT_EQ(close.size(), 1u);
    std::vector<Bounds> apart = {Unit(0, 0, 0), Unit(1, 0, 0)};
    BoundsHelpers::TrySimplifyBounds(apart, 0.1f);
    EXPECT_EQ(apart.size(), 2u);
    EXPECT_THROW(BoundsHelpers::MatchAxis(row[0], row[0], 3), IndexError);
}

TEST(Geometry, TurnsCells) {
    // A quarter turn takes (x, y) to (y, -x). Angles wrap, so -90 gives the same cell as 270.
    const std::pair<int, Vector2Int> cases[] = {{0, {2, 1}},    {90, {1, -2}}, {180, {-2, -1}},
                                                {270, {-1, 2}}, {360, {2, 1}}, {-90, {-1, 2}}};
    for (const auto& [degrees, expected] : cases) {
        EXPECT_EQ(VectorUtils::RotateCell({2, 1}, degrees), expected) << degrees;
    }
    // Only x and y are held to the box: z stays 7 although the box's second side ends at 5.
    EXPECT_EQ((BoundingBox2D{{0, 0}, {10, 5}}.Clamp(Vector3(12, -1, 7))), Vector3(10, 0, 7));
}

TEST(ColorHelper, WalksTheColourWheel) {
    // Hues wrap into one turn: -90 is 270 of 360 degrees, 0.75, and index 5 of 4 is index 1, 0.25.
    EXPECT_EQ(ColorHelper::DegreeToHue(-90), 0.75f);
    EXPECT_EQ(ColorHelper::DegreeToHue(450), 0.25f);
    EXPECT_EQ(ColorHelper::IndexToHue(5, 4), 0.25f);
    EXPECT_EQ(ColorHelper::IndexToHue(-1, 4), 0.75f);
    EXPECT_EQ(ColorHelper::HashCodeToHue(-90, 1), 0.75f);
    EXPECT_EQ(ColorHelper::DegreeToColor(0), (Color{1, 0, 0, 1}));
    EXPECT_EQ(ColorHelper::DegreeToColor(240), (Color{0, 0, 1, 1}));
    // The opposite colour comes back opaque, whatever alpha went in.
    EXPECT_EQ(ColorHelper::OppositeColor({1, 0, 0, 0.5f}), (Color{0, 1, 1, 1}));
    const Hsv hsv = HsvFromColor(ColorFromHsv({0.7f, 0.4f, 0.6f}));
    EXPECT_NEAR(hsv.hue + hsv.saturation + hsv.value, 1.7f, 1e-5f);
}

}  // namespace
}  // namespace Velmora
