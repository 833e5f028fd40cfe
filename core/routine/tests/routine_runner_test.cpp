/*
 * Checks that delayed calls follow the scaled game clock and can be stopped.
 */
#include <gtest/gtest.h>

#include "core/routine/routine_runner.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

TEST(RoutineRunner, DelaysCallsByGameTime) {
    TestGame game;
    std::string log;
    RoutineRunner::DelayedInvokation([&] { log += "a"; }, 2);
    RoutineRunner::DelayedInvokation([&] { log += "b"; }, 1.5);
    RoutineHandle stopped = RoutineRunner::DelayedInvokation([&] { log += "c"; }, 1);
    game.application.GetClock().SetScale(0);
    // These 30 frames of 0.1 would make 3 seconds, more than the longest delay, but at scale 0 no
    // game time passes.
    game.Step(30, 0.1);
    EXPECT_EQ(log, "");
    game.application.GetClock().SetScale(1);
    stopped.Stop();
    // 1.9 seconds are past 1.5 but short of 2; the two frames below bring 2.1.
    game.Step(19, 0.1);
    EXPECT_EQ(log, "b");
    game.Step(2, 0.1);
    EXPECT_EQ(log, "ba");
}

}  // namespace
}  // namespace Velmora
