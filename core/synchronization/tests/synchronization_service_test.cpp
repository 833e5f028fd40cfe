/*
 * Sends messages and simulated absences to a SynchronizationServiceProvider and counts the
 * restarts it asks for. The fixture sets the clock to noon, Tell delivers one message, and
 * RestartsAfter leaves the game, lets time pass, returns and counts.
 */
#include <gtest/gtest.h>

#include "core/synchronization/synchronization_service.h"
#include "core/testing/test_game.h"
#include "core/time/time_service.h"

namespace Velmora {
namespace {

// Logs the loading screen's message and the restart's own, so one restart makes two entries;
// RestartsAfter halves the count for that reason.
struct Listener : CommunicatorBehaviour {
    std::vector<std::string> log;
    void SetupCommunicatorCallback() override {
        On<OpenLoadingScreenWindow>([this](const auto& message) { log.push_back(message.loadedFrom); });
        On<GameLoadingNeedRestart>([this](const auto& message) { log.push_back(message.action); });
    }
};

class SynchronizationTest : public testing::Test {
protected:
    SynchronizationTest() {
        // No offset from UTC, so the local date changes at midnight of the clock set below.
        SetLocalTimeZone([](DateTime) { return TimeSpan(); });
        game.Time().utcTicks = DateTime(2024, 5, 1, 12, 0, 0).Ticks();
        game.Add<LocalTimeServiceProviderBootstrap>();
    }
    ~SynchronizationTest() override { SetLocalTimeZone({}); }

    template <class T>
    void Tell(const std::function<void(T&)>& fill = [](T&) {}) {
        auto message = Message::Create<T>();
        fill(*message);
        if constexpr (std::is_base_of_v<BroadcastMessage, T>)
            Bus().Broadcast(message);
        else
            Bus().Send(message);
        game.Step(3);
    }
    void SetUpLimit(int seconds) {
        Tell<SynchronizationDataSetup>([&](auto& setup) { setup.inBackgroundMaxTime = seconds; });
    }
    std::size_t RestartsAfter(double secondsAway) {
        listener.log.clear();
        game.application.ReportPause(true);
        game.Step();
        game.Time().Advance(secondsAway);
        game.application.ReportPause(false);
        // These steps take no time, so the absence stays as long as asked and the limit can be
        // tested to the second.
        game.Step(3, 0);
        return listener.log.size() / 2;
    }

    // Comes first, because the other two members are added to it while they are initialized.
    TestGame game;
    Listener& listener = game.Add<Listener>();
    SynchronizationServiceProvider& provider = game.Add<SynchronizationServiceProvider>();
};

TEST_F(SynchronizationTest, RestartsAfterTooLongAnAbsence) {
    SetUpLimit(17600);
    EXPECT_EQ(RestartsAfter(20000), 0u) << "nothing is loaded yet";
    Tell<GameLoadingFinishedNotice>();
    EXPECT_EQ(RestartsAfter(17600), 0u);
    EXPECT_EQ(RestartsAfter(17601), 1u);
    EXPECT_EQ(listener.log, (std::vector<std::string>{"appRestarted", "SynchronizationServiceProvider"}));

    Tell<PauseSynchronization>([&](auto& pause) { pause.Init(listener); });
    EXPECT_EQ(provider.StoppedBy(), "Listener");
    EXPECT_EQ(RestartsAfter(20000), 0u);
    Tell<ResumeSynchronization>();
    Tell<GameLoadingRestartNotice>();
    EXPECT_FALSE(provider.IsRunning());

    provider.SetBackgroundMaxTime(600);
    SetUpLimit(3600);
    EXPECT_EQ(provider.InBackgroundMaxTime(), 600);
}

TEST_F(SynchronizationTest, RestartsOnAnotherDay) {
    SetUpLimit(17600);
    Tell<GameLoadingFinishedNotice>();
    EXPECT_EQ(RestartsAfter(60), 0u);
    // It is about 12:01 here. 43110 seconds more make it 23:59:30, and the next absence ends at
    // 00:00:30. Its 60 seconds are far below the limit, so it is the date that causes the restart.
    game.Step(1, 12 * 3600 - 90);
    EXPECT_EQ(RestartsAfter(60), 1u) << "midnight passed during the absence";
    EXPECT_EQ(RestartsAfter(60), 0u);
}

}  // namespace
}  // namespace Velmora
