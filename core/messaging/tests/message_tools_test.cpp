/*
 * Checks that a component based on AutoDisableCommunicatorBehaviour disables itself after a quiet
 * while, and that a message enables it again. The tests let frames of chosen length pass and then
 * look at IsEnabled and at the places the callback has noted.
 */
#include <gtest/gtest.h>

#include "core/messaging/auto_disable_behaviour.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

struct Moved : BroadcastMessage {
    int place = 0;
};

struct Sleeper : AutoDisableCommunicatorBehaviour {
    std::vector<int> places;
    void SetupCommunicatorCallback() override {
        On<Moved>([this](const auto& message) { places.push_back(message.place); });
    }
};

TEST(AutoDisableBehaviour, SleepsUntilAMessageComes) {
    TestGame game;
    Sleeper& early = game.Add<Sleeper>();
    game.Step(1, 0.2);
    Sleeper& late = game.Add<Sleeper>();
    Sleeper& gone = game.Add<Sleeper>();
    early.WakeUp();
    gone.Object().Destroy();
    game.Step(1, 0.3);
    EXPECT_TRUE(early.IsEnabled() && late.IsEnabled());
    late.WakeUp();
    game.Step(1, 0.1);
    // Early was woken 0.4 ago and late 0.1 ago, so only early sleeps. One step before, 0.3 after
    // its waking, early was still enabled.
    EXPECT_FALSE(early.IsEnabled());
    EXPECT_TRUE(late.IsEnabled());

    Bus().Broadcast(Moved{});
    game.Step(2);
    EXPECT_TRUE(early.IsEnabled());
    EXPECT_EQ(early.places.size(), 1u);
}

TEST(AutoDisableBehaviour, WhatComesWhileItIsHiddenIsHandledWhenItIsShown) {
    TestGame game;
    Sleeper& sleeper = game.Add<Sleeper>();
    sleeper.Object().SetActive(false);
    Bus().Broadcast(Moved{.place = 7});
    game.Step(5, 0.2);
    sleeper.Object().SetActive(true);
    game.Step(2);
    // Five frames went by while the object was hidden, yet the message was kept and is handled
    // exactly once.
    EXPECT_EQ(sleeper.places, std::vector{7});
    game.Step(3, 0.2);
    EXPECT_FALSE(sleeper.IsEnabled());
}

}  // namespace
}  // namespace Velmora
