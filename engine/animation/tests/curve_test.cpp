/*
 * Checks curves against values worked out by hand, and holds each ease kind to shared rules for
 * its ends, its steps and its middle. The two meet where a curve built as OutBack must agree with
 * the ease of that name.
 */
#include "engine/animation/curve.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/animation/ease.h"
#include "engine/base/enum.h"

namespace Velmora {
namespace {

TEST(Curve, KeepsItsEndsAndPassesItsKeys) {
    const Curve line = Curve::Linear(1, 10, 3, 20);
    EXPECT_FLOAT_EQ(line.At(0), 10);
    EXPECT_FLOAT_EQ(line.At(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(line.At(9), 20);
    EXPECT_EQ(line.Duration(), 3);
    // The keys are given in reverse here, so equality shows that they end up ordered by time.
    EXPECT_EQ(line, Curve::Linear(3, 20, 1, 10));

    const Curve eased = Curve::EaseInOut(0, 0, 1, 1);
    EXPECT_LT(eased.At(0.1f), 0.05f);
    EXPECT_FLOAT_EQ(eased.At(0.5f), 0.5f);

    EXPECT_NEAR(Curve::OutBack(1.70158f).At(0.3f), Eased(Ease::OutBack, 0.3f), 1e-5f);

    constexpr float hold = std::numeric_limits<float>::infinity();
    // An infinite last number in a key holds its value up to the next key. Of two keys at time 1,
    // the later one gives the value there.
    const Curve steps({{0, 1, 0, hold}, {1, 5, 0, hold}, {1, 7, 0, 0}});
    EXPECT_EQ(steps.At(0.99f), 1);
    EXPECT_EQ(steps.At(1), 7);
    EXPECT_EQ(Curve().At(2), 0);
    EXPECT_EQ(Curve().Duration(), 0);
}

TEST(Ease, EveryKindStartsAndEndsExactlyAndGoesItsWay) {
    for (const Ease ease : EnumValues<Ease>()) {
        const std::string name = EnumName(ease);
        EXPECT_EQ(Eased(ease, 0), 0) << name;
        EXPECT_EQ(Eased(ease, 1), 1) << name;
        float last = 0;
        for (float t = 0; t <= 1; t += 0.01f) {
            // The bound is wide enough for steep eases, yet catches a break between neighbouring
            // samples.
            EXPECT_LT(std::abs(Eased(ease, t) - last), 0.17f) << name << " jumps at " << t;
            last = Eased(ease, t);
        }
        const float middle = Eased(ease, 0.5f);
        if (name.starts_with("InOut") || ease == Ease::Linear)
            EXPECT_NEAR(middle, 0.5f, 1e-3f) << name;
        else if (name.starts_with("In"))
            EXPECT_LT(middle, 0.5f) << name;
        else
            EXPECT_GT(middle, 0.5f) << name;
    }
}

}  // namespace
}  // namespace Velmora
