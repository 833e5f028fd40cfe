/*
 * Broadcasts a shout and a whisper through a test game and compares the text that the callbacks
 * leave behind. The tests change callbacks and listen before or after ApplyCallbacks, to show when
 * a change takes hold. The last one expects a log entry instead.
 */
#include "spare/core/messaging/deferred_callbacks.h"

#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

struct Shout : BroadcastMessage {};
struct Whisper : BroadcastMessage {};

class DeferredCallbacksTest : public testing::Test {
protected:
    auto Hear(std::string text) {
        return [this, text](Message&) { heard += text; };
    }
    // What is heard of one shout and one whisper.
    std::string Listen() {
        heard.clear();
        Bus().Broadcast(Shout{});
        Bus().Broadcast(Whisper{});
        game.Step(2);
        return heard;
    }

    TestGame game;
    CommunicatorBehaviour& owner = game.Add<CommunicatorBehaviour>();
    // Members are built in this order: the communicator's owner has to exist before the callbacks
    // that refer to it.
    DeferredCallbacks callbacks{owner.Communicator()};
    std::string heard;
};

TEST_F(DeferredCallbacksTest, CountFromTheNextApply) {
    callbacks.AddCallback<Shout>(Hear("shout "));
    callbacks.AddCallback<Whisper>(Hear("whisper "));
    EXPECT_TRUE(callbacks.HasCallback<Shout>());
    EXPECT_EQ(Listen(), "");
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "shout whisper ");

    callbacks.RemoveCallback<Shout>();
    // RemoveCallback has only moved the entry to a list, so the shout still gets through.
    EXPECT_EQ(Listen(), "shout whisper ");
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "whisper ");
    EXPECT_TRUE(callbacks.HasCallback<Shout>());
}

TEST_F(DeferredCallbacksTest, TheLastWordBeforeApplyCounts) {
    callbacks.AddCallback<Shout>(Hear("shout "));
    callbacks.RemoveCallback<Shout>();
    callbacks.AddCallback<Whisper>(Hear("whisper "));
    callbacks.RemoveCallback<Whisper>();
    // Refills the entry that was made for the first whisper and moves it back to the list to
    // register.
    callbacks.AddCallback<Whisper>(Hear("new "));
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "new ");

    callbacks.AddCallback<Whisper>(Hear("newer "));
    // No apply is needed: the registered lambda reads the callback from its entry for each
    // message.
    EXPECT_EQ(Listen(), "newer ");
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "newer ");
}

TEST_F(DeferredCallbacksTest, ClearingKeepsWhatWasJustAdded) {
    callbacks.AddCallback<Shout>(Hear("shout "));
    callbacks.ApplyCallbacks();
    callbacks.AddCallback<Whisper>(Hear("whisper "));
    callbacks.ClearCallbacks();
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "whisper ");
    // Nothing waits to be registered this time, so the whisper goes too.
    callbacks.ClearCallbacks();
    callbacks.ApplyCallbacks();
    EXPECT_EQ(Listen(), "");
}

TEST_F(DeferredCallbacksTest, WhenTheGameQuitsNothingIsApplied) {
    ExpectLog("Trying to register callbacks to a Null Instance. Returning early.");
    callbacks.AddCallback<Shout>(Hear("shout "));
    game.application.Quit();
    game.Step();
    callbacks.ApplyCallbacks();
}

}  // namespace
}  // namespace Velmora
