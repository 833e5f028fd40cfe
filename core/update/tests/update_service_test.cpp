/*
 * Steps a test game frame by frame and counts the calls that registered tickers get. Requests
 * travel as messages, and one that isn't synchronous may arrive later, so a few frames are stepped
 * before exact counts are taken. Where a count depends on when a registration arrived, a lower
 * bound is expected instead.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "core/update/update_service.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

struct Ticker : Tracked, IUpdatable, IRealtimeUpdatable {
    int calls = 0;
    std::function<void()> work = [] {};
    void OnRegularUpdate() override { ++calls, work(); }
    void OnRealtimeUpdate() override { OnRegularUpdate(); }
};

class UpdateServiceTest : public testing::Test {
protected:
    UpdateServiceTest() { game.Add<UpdateProvider>(); }

    void Register(Ticker& ticker, UpdateFrequency frequency) {
        auto message = Message::Create<RegisterForUpdate>();
        message->Init(&ticker, frequency);
        Bus().Send(message);
    }
    void Unregister(Ticker& ticker, bool synchronous) {
        auto message = Message::Create<UnregisterForUpdate>();
        message->Init(&ticker);
        message->SetSynchronous(synchronous);
        Bus().Send(message);
    }
    int Calls(const std::vector<Ticker>& tickers) {
        int calls = 0;
        for (const Ticker& ticker : tickers) calls += ticker.calls;
        return calls;
    }

    TestGame game;
};

TEST_F(UpdateServiceTest, SpreadsObjectsOverTheFrames) {
    ExpectLog("No updates come every 0 frames");
    std::vector<Ticker> tickers(10);
    for (Ticker& ticker : tickers) Register(ticker, UpdateFrequency::EveryFifthFrame);
    game.Step(2);
    for (int frame = 0; frame < 10; ++frame) {
        const int before = Calls(tickers);
        game.Step();
        // Ten objects in five buckets make two in each, so whichever bucket's turn it is, two
        // calls are added.
        EXPECT_EQ(Calls(tickers), before + 2);
    }
    for (const Ticker& ticker : tickers) EXPECT_GE(ticker.calls, 2);

    // A new frequency replaces the old one; an impossible one leaves the object without any.
    Register(tickers[0], UpdateFrequency::EveryFrame);
    // No frequency has 0 buckets: the object first loses its old place, then the lookup throws the
    // logged error.
    Register(tickers[1], UpdateFrequency::Never);
    game.Step(2);
    tickers[0].calls = tickers[1].calls = 0;
    game.Step(10);
    EXPECT_EQ(tickers[0].calls, 10);
    EXPECT_EQ(tickers[1].calls, 0);
}

TEST_F(UpdateServiceTest, ObjectsMayLeaveWhileTheyAreCalled) {
    ExpectLog("one mishap");
    Ticker leaver, last, newcomer;
    auto victim = std::make_unique<Ticker>();
    leaver.work = [&] {
        // All this happens in the middle of the walk: the caller empties its own place, the next
        // object in the bucket dies, a new one asks to join, and the exception must not reach the
        // others.
        Unregister(leaver, true);
        victim.reset();
        Register(newcomer, UpdateFrequency::EveryFrame);
        throw Error("and one mishap doesn't stop the rest");
    };
    for (Ticker* ticker : {&leaver, victim.get(), &last}) Register(*ticker, UpdateFrequency::EveryFrame);
    game.Step(5);
    EXPECT_EQ(leaver.calls, 1);
    EXPECT_GE(last.calls, 3);
    EXPECT_GE(newcomer.calls, 1);
}

TEST_F(UpdateServiceTest, CallsByRealSeconds) {
    Ticker ticker;
    auto message = Message::Create<RegisterForRealtimeUpdate>();
    message->Init(&ticker, 0.5);
    message->SetSynchronous(true);
    Bus().Send(message);
    // Game time stands still, so the calls below come from real time.
    game.application.GetClock().SetScale(0);
    std::vector<int> calls;
    for (int frame = 0; frame < 6; ++frame) game.Step(1, 0.2), calls.push_back(ticker.calls);
    // 0.5 falls to 0.3, 0.1 and 0 in steps of 0.2, so the third frame calls. The overshoot of 0.1
    // isn't carried over, and the next call comes three frames later, at 1.2 seconds rather than
    // 1.0.
    EXPECT_EQ(calls, (std::vector{0, 0, 1, 1, 1, 2}));
}

}  // namespace
}  // namespace Velmora
