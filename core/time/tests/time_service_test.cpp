/*
 * Drives the clock with made-up device, server and frame times and checks what it shows. The
 * device answers at once, while ServerTime keeps the question until the test calls asked, so a
 * late answer or none can be played through. The first test is one long story: its countdown and
 * recorded jumps depend on the times set in earlier steps.
 */
#include <gtest/gtest.h>

#include "core/application/application_message_service.h"
#include "core/testing/test_game.h"
#include "core/time/countdown_timer.h"
#include "core/time/time_elapsed_counter.h"

namespace Velmora {
namespace {

// Answers when the test says so, as a server does.
class ServerTime : public BaseTimeServiceProvider {
public:
    int Priority() const override { return static_cast<int>(TimeServiceProviderPriority::Server); }
    void GetCurrentTime(const Answer& answer) override { asked = answer; }
    Answer asked;
};

struct Listener : CommunicatorBehaviour {
    std::vector<TimeSpan> jumps;
    void SetupCommunicatorCallback() override {
        On<ReferenceTimeChanged>(
            [this](const auto& message) { jumps.push_back(message.newTime - message.oldTime); });
    }
};

class TimeServiceTest : public testing::Test {
protected:
    TimeServiceTest() {
        // The zone is fixed at two hours so the expected local times don't depend on the machine.
        SetLocalTimeZone([](DateTime) { return TimeSpan::FromHours(2); });
        game.Time().utcTicks = noon.Ticks();
    }
    ~TimeServiceTest() override { SetLocalTimeZone({}); }

    const DateTime noon{2024, 5, 1, 12, 0, 0, DateTimeKind::Utc};
    TestGame game;
};

TEST_F(TimeServiceTest, FollowsTheDeviceAndThenTheServer) {
    Listener& listener = game.Add<Listener>();
    game.Add<ApplicationMessageServiceProvider>();
    game.Add<LocalTimeServiceProviderBootstrap>();
    game.Step(1, 1.5);
    EXPECT_EQ(TimeService::UtcNowTime(), noon + TimeSpan::FromSeconds(1.5));
    // Two hours of zone are 7200 seconds, and the step adds 1.5.
    EXPECT_EQ(TimeService::CurrentTime(), noon + TimeSpan::FromSeconds(7201.5));
    EXPECT_EQ(TimeService::UtcNowEpochSeconds(), noon.UnixSeconds() + 1);
    game.Time().utcTicks += TimeSpan::FromDays(1).Ticks();
    // A reading adds the real time passed to the stored reference, so a device clock turned later
    // isn't looked at.
    EXPECT_EQ(TimeService::UtcNowTime(), noon + TimeSpan::FromSeconds(1.5)) << "turned by the player";

    CountdownTimer countdown;
    EXPECT_FALSE(countdown.IsRunning() || countdown.TimeReached());
    EXPECT_EQ(countdown.TimeRemaining(), TimeSpan::Max());
    countdown.SetCountdownDuration(3600);
    EXPECT_EQ(countdown.TimeRemaining(), TimeSpan::FromSeconds(3600));

    const auto server = std::make_shared<ServerTime>();
    server->Startup();
    const DateTime serverTime = noon + TimeSpan::FromMinutes(10);
    server->asked(serverTime.ToLocal(), serverTime);
    EXPECT_EQ(TimeService::UtcNowTime(), serverTime);
    // The server's 12:10:00 is 598.5 seconds ahead of the 12:00:01.5 shown so far, and the
    // countdown loses just that: 3600 - 598.5 = 3001.5.
    EXPECT_EQ(countdown.TimeRemaining(), TimeSpan::FromSeconds(3001.5));
    game.Step(1, 3001.5);
    EXPECT_TRUE(countdown.IsRunning() && countdown.TimeReached());
    countdown.Clear();
    EXPECT_FALSE(countdown.IsRunning() || countdown.TimeReached());

    // Coming back from a pause asks again.
    server->asked = nullptr;
    game.application.ReportPause(true);
    game.Step(3);
    EXPECT_FALSE(server->asked);
    game.application.ReportPause(false);
    game.Step(3);
    ASSERT_TRUE(server->asked);
    // The unanswered question changed nothing: the two jumps are the device's first answer and the
    // server's.
    ASSERT_EQ(listener.jumps.size(), 2u);
    EXPECT_EQ(listener.jumps[1], TimeSpan::FromSeconds(598.5));

    // The clock goes on while a restart replaces its service; a late answer to the old one is lost.
    const DateTime before = TimeService::UtcNowTime();
    TimeService::Instance()->Object().Destroy();
    // The answer holds a Ref to the destroyed service, finds it empty and leaves the reference
    // alone.
    server->asked(noon, noon);
    EXPECT_EQ(TimeService::UtcNowTime(), before);
}

TEST_F(TimeServiceTest, CountsElapsedSeconds) {
    TimeElapsedCounter counter;
    EXPECT_EQ(counter.SecondsElapsed(), 0);
    counter.Start(30);
    game.Time().realSeconds += 12.7;
    // 30 + 12.7 = 42.7, cut to whole seconds.
    EXPECT_EQ(counter.SecondsElapsed(), 42);
    counter.Stop();
    EXPECT_EQ(counter.SecondsElapsed(), 0);
}

}  // namespace
}  // namespace Velmora
