/*
 * Checks what the logging helpers write, what they pass on to analytics and what they stack. The
 * Logging fixture listens to the log and collects each text in lines, which the tests compare
 * after provoking their errors. Two tests also run a TestGame, because messages and game time need
 * one.
 */
#include "core/log/debug_tools.h"

#include <gtest/gtest.h>

#include "core/analytics/analytics_message.h"
#include "core/testing/test_game.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

// The virtual destructor makes the type polymorphic, so a log call that gets a Wallet pointer can
// still find the GoldWallet behind it.
struct Wallet {
    virtual ~Wallet() = default;
};
struct GoldWallet : Wallet {};

struct Logging : testing::Test {
    std::vector<std::string> lines;
    // Declared after lines, so it is destroyed first and can't write into a vector that is gone.
    LogListener listener{[this](const LogEntry& entry) { lines.push_back(entry.text); }};

    Logging() { SetLogPrinted(false); }
    // Printing and log level outlive the fixture, so a test that changes the level would otherwise
    // affect the next one.
    ~Logging() override {
        SetLogPrinted(true);
        DebugTools::SetLogLevel(LogLevel::Normal);
    }
};

TEST_F(Logging, ReportsErrorsWhateverTheirFormat) {
    ExpectLog("plain");
    ExpectLog(" of ");
    ExpectLog("KeyError");
    DebugTools::LogError("plain {0}");
    DebugTools::LogError("{0} of {1}", 1, "two");
    // The second argument is missing, so the text is expected unformatted instead of an exception
    // from the log call.
    DebugTools::LogError("{0} of {1}", 1);
    DebugTools::LogException<KeyError>("no {0}", "key");
    DebugTools::LogException<KeyError>("no {1}", "key");
    // Stops the test here on a wrong count, since the checks below index up to lines[4].
    ASSERT_EQ(lines.size(), 5u);
    EXPECT_EQ(lines[0], "plain {0}");
    EXPECT_EQ(lines[1], "1 of two");
    EXPECT_EQ(lines[2], "{0} of {1}");
    EXPECT_EQ(lines[3], "KeyError : no key");
    EXPECT_TRUE(lines[4].starts_with("Exception : KeyError : Message = no {1} : Exception = ")) << lines[4];
}

struct Analytics : CommunicatorBehaviour {
    std::vector<std::string> received;
    void SetupCommunicatorCallback() override {
        On<AnalyticsMessage>([this](const auto& message) { received.push_back(message.ToString()); });
    }
};

TEST_F(Logging, SendsErrorsWithACodeToAnalytics) {
    ExpectLog("gone");
    DebugTools::SendGameErrorAnalytics(ErrorCode::Unknown);  // without a game it goes nowhere
    TestGame game;
    // Added before the error is logged, because a broadcast reaches those who are subscribed when
    // it is sent.
    const auto& analytics = game.Add<Analytics>();
    DebugTools::LogErrorWithAnalytics(ErrorCode::SaveWasReset, "gone");
    game.Step(2);
    EXPECT_EQ(lines, std::vector<std::string>{"gone"});
    EXPECT_EQ(analytics.received,
              std::vector<std::string>{"Event - gameError {gameErrorCode: 1200, gameErrorDetails: gone, }"});
}

// Exceptions caught by Guard are stacked while the switch is on. A plain error isn't, and
// switching off keeps what was stacked before, so "one" remains and "two" is absent.
TEST_F(Logging, StacksExceptionsWhileAskedTo) {
    ExpectLog("one");
    ExpectLog("two");
    ExpectLog("no exception");
    DebugTools::EnableExceptionStack(true);
    Guard("a test", [] { throw Error("one"); });
    DebugTools::LogError("no exception");
    DebugTools::EnableExceptionStack(false);
    Guard("a test", [] { throw Error("two"); });
    std::string stack;
    DebugTools::FlushExceptionStack(&stack);
    EXPECT_EQ(stack, "one\nin a test\n");
    EXPECT_FALSE(DebugTools::HasStackedExceptions());
}

#if VELMORA_DEVELOPER

TEST_F(Logging, NamesTheSenderAndFiltersByItsTag) {
    ExpectLog("down");
    const GoldWallet wallet;
    const Wallet* sender = &wallet;
    DEV_LOG(sender, "paid");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_TRUE(lines[0].starts_with("<color=#")) << lines[0];
    EXPECT_TRUE(lines[0].ends_with("s> TYPE <GoldWallet></color> paid")) << lines[0];

    const auto tags = DebugTools::AllLogTags();
    EXPECT_NE(std::find(tags.begin(), tags.end(), "<GoldWallet>"), tags.end());
    // The toggle returns the filter that results: the tag in brackets when switched on, an empty
    // text when switched off.
    EXPECT_EQ(DebugTools::ToggleFilter("<GoldWallet>"), "(<GoldWallet>)");
    DEV_LOG_WARNING(sender, "silenced");
    EXPECT_EQ(DebugTools::ToggleFilter("<GoldWallet>"), "");
    DEV_LOG(sender, "## silenced too");
    DEV_LOG("too low", LogLevel::LowPriority);
    // Still the one line from "paid": the filter, the leading ## and the low priority each kept a
    // text out.
    EXPECT_EQ(lines.size(), 1u);
    DebugTools::SetLogLevel(LogLevel::None);
    DEV_LOG("loud", LogLevel::None);
    EXPECT_EQ(lines.back(), "loud");

    TestGame game;
    // Moves the game time to half a second, which the next line shows as T0.50s.
    game.Step(1, 0.5);
    DEV_LOG_ERROR(&*MessageService::Instance(), "down");
    EXPECT_NE(lines.back().find("T0.50s> SERVICE <MessageService>"), std::string::npos) << lines.back();
    DEV_LOG_ERROR(&game.Add<LocalMessageServiceProvider>("Line 2"), "down");
    EXPECT_NE(lines.back().find("SERVICE <LocalMessageServiceProvider> <Line 2>"), std::string::npos)
        << lines.back();
}

#endif

}  // namespace
}  // namespace Velmora
