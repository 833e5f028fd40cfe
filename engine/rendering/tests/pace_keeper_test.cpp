/*
 * Plays made-up frame times through a PaceKeeper and checks the quality limit after each run. The
 * runs share one settings object, so their order matters: each starts from the limit that the one
 * before left.
 */
#include "engine/rendering/pace_keeper.h"

#include <gtest/gtest.h>

#include "engine/graphics/quality.h"
#include "engine/graphics/renderer.h"

namespace Velmora {
namespace {

TEST(PaceKeeper, OnlyFramesThatStaySlowLowerTheQuality) {
    RenderSettings settings;
    PaceKeeper pace;
    const auto play = [&](double seconds, auto frameTime) {
        pace.StartOver();
        for (int frame = 0; seconds > 0; ++frame) {
            pace.AddFrame(frameTime(frame), settings);
            seconds -= frameTime(frame);
        }
        return settings.highestQualityLevel;
    };
    EXPECT_EQ(play(20, [](int) { return 1.0 / 30; }), 2);
    // Every fifth frame takes 0.5 seconds, but the median stays at 1/60.
    EXPECT_EQ(play(20, [](int frame) { return frame % 5 ? 1.0 / 60 : 0.5; }), 2) << "now and then a slow one";
    EXPECT_EQ(play(5, [](int) { return 0.1; }), 1);
    EXPECT_EQ(play(20, [](int) { return 0.1; }), 0);
    EXPECT_TRUE(Quality::Of(settings).hasSimpleLight);
}

}  // namespace
}  // namespace Velmora
