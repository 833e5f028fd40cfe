/*
 * Checks the texts for message senders, type names, missing links and caught exceptions. The
 * fixture gathers the text of each log entry it hears, and a small component keeps the last
 * message it received so that the test can describe it later.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/base/log.h"
#include "engine/testing/expect_log.h"
#include "spare/core/debug/asset_links.h"
#include "spare/core/log/log_texts.h"

namespace Velmora {
namespace {

struct LogTexts : testing::Test {
    LogTexts() { SetLogPrinted(false); }
    ~LogTexts() override { SetLogPrinted(true); }

    std::vector<std::string> lines;
    LogListener listener{[this](const LogEntry& entry) { lines.push_back(entry.text); }};
};

struct Knock : BroadcastMessage {};
struct Door : CommunicatorBehaviour {
    std::shared_ptr<const Knock> heard;
    void SetupCommunicatorCallback() override {
        // Keep holds on to the message, which is read again long after this callback has returned.
        On<Knock>([this](const Knock& knock) { heard = Keep(knock); });
    }
};

TEST_F(LogTexts, NamesTheSenderOfAMessageWhileItLives) {
    TestGame game;
    const Door& door = game.Add<Door>();
    Door& visitor = game.Add<Door>();
    const auto lineOfLastKnock = [&] {
        game.Step(2);
        std::string text;
        StringBuilderHelper::AddMessage(text, *door.heard, "!");
        return text;
    };
    Bus().Broadcast(Knock{});
    EXPECT_EQ(lineOfLastKnock(), "> Message <Knock> from The <default communicator>!\n");
    visitor.Communicator().Broadcast(Knock{});
    EXPECT_EQ(lineOfLastKnock(), "> Message <Knock> from <" + visitor.Name() + ">!\n");
    // No new message is sent here: the one already heard is described again, now that its sender
    // is gone.
    visitor.Object().Destroy();
    EXPECT_EQ(lineOfLastKnock(), "> Message <Knock> from a (now destroyed) sender!\n");

    std::string type;
    StringBuilderHelper::AddType(type, TypeOf<std::pair<int, std::pair<int, int>>>(), false);
    // The inner pair counts as one argument, so two placeholders are expected, not three.
    EXPECT_TRUE(type.ends_with("pair<T0, T1>")) << type;
}

TEST_F(LogTexts, NamesWhoMissesALinkOrCaughtAnException) {
    ExpectLog("An object named bulb was not linked");
    ExpectLog("KeyError / lost");
    AssertAssetLinked(true, "shade");
    AssertAssetLinked(false, "bulb");
    DebugError::LogError(KeyError("lost"));
    ASSERT_EQ(lines.size(), 2u);
    // Both source locations default to the place of the call, which is this test, so its name
    // stands in each text.
    for (const std::string& line : lines) EXPECT_NE(line.find("NamesWhoMissesALink"), line.npos) << line;
}

}  // namespace
}  // namespace Velmora
