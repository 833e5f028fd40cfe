/*
 * Tries to send a new place in each of 40 frames and collects what a listener hears of them.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "spare/core/messaging/regulated_message_sender.h"

namespace Velmora {
namespace {

struct Moved : BroadcastMessage {
    int place = 0;
};
struct Listener : CommunicatorBehaviour {
    std::vector<int> places;
    void SetupCommunicatorCallback() override {
        On<Moved>([this](const auto& message) { places.push_back(message.place); });
    }
};

TEST(RegulatedMessageSender, SendsAtMostOnceAnInterval) {
    TestGame game;
    Listener& listener = game.Add<Listener>();
    RegulatedMessageSender<Moved> moves(listener.Communicator());
    for (int frame = 1; frame <= 40; ++frame) {
        moves.Create();
        moves.NextMessage()->place = frame;
        EXPECT_EQ(moves.TrySend(), moves.NextMessage() == nullptr);
        // Ten steps make 0.10001 s, just over the cooldown of 0.1, so rounding can't hold a
        // message back: it goes out in frames 11, 21 and 31.
        game.Step(1, 0.010001);
    }
    game.Step(2);
    EXPECT_EQ(listener.places, (std::vector{11, 21, 31}));
}

}  // namespace
}  // namespace Velmora
