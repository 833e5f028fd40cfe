/*
 * Checks that a glide of 120 units at the default speed of 120, one second long, is unfinished
 * after 55 steps, done after 75, and calls back once.
 */
#include "spare/features/minigames/kit/floating_object.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"

namespace Velmora {
namespace {

TEST(FloatingObjects, ArriveOnce) {
    TestGame game;
    auto& floater = game.Add<FloatingObject>();
    int arrivals = 0;
    floater.Init({120, 0}, [&] { ++arrivals; });
    game.Step(55);
    EXPECT_EQ(arrivals, 0);
    game.Step(20);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(floater.GetTransform().Position(), Vector3(120, 0, 0));
}

}  // namespace
}  // namespace Velmora
