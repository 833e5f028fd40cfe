/*
 * Checks the countdown, the two cooldowns and the cron against times the test sets itself, so
 * nothing has to wait. The steps of a test run through the same object, and what one of them
 * expects depends on those before it.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "core/time/action_cooldown.h"
#include "core/time/simple_cron.h"
#include "core/time/timer.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

TEST(Timer, CountsDownGameTime) {
    TestGame game;
    int ticks = 0, completed = 0;
    Timer timer(0.03, [&] { ++ticks; }, [&] { ++completed; });
    const auto step = [&](double seconds) { game.Step(1, seconds), timer.Update(); };
    step(1);
    EXPECT_EQ(ticks + completed, 0) << "it begins paused";
    timer.Resume();
    step(0.02);
    game.application.GetClock().SetScale(0);
    step(1);
    // The frame at scale 0 passes no game time yet still ticks, as 0.01 remains.
    EXPECT_EQ(ticks, 2);
    game.application.GetClock().SetScale(1);
    step(0.016);
    step(1);
    // 0.01 - 0.016 gives -0.006, so that frame completed instead of ticking; the one after it
    // found the timer paused.
    EXPECT_EQ(ticks, 2);
    EXPECT_EQ(completed, 1);
    EXPECT_NEAR(timer.RemainingTime(), -0.006, 1e-9);
    timer.Reset();
    EXPECT_EQ(timer.RemainingTime(), 0.03);
    timer.End();
    EXPECT_EQ(completed, 2);
}

TEST(Cooldown, DropsPressesThatFollowTooQuickly) {
    TestGame game;
    int presses = 0;
    ActionCooldown button([&] { ++presses; });
    // The wait is one second and has to be exceeded: 11 comes exactly one second after the run at
    // 10 and is dropped. The dropped press at 10.9 doesn't prolong the wait, or 11.01 would fail
    // too.
    const std::pair<double, int> table[] = {{0.5, 0}, {10, 1}, {10.9, 1}, {11, 1}, {11.01, 2}};
    for (const auto& [time, expected] : table) {
        game.Time().realSeconds = time;
        button.ExecuteIfAllowed();
        EXPECT_EQ(presses, expected) << time;
    }
    game.Time().realSeconds = 20;
    button.ReactivateCooldown();
    game.Time().realSeconds = 20.9;
    EXPECT_FALSE(button.IsActionAllowed());
}

TEST(Cooldown, BlocksAllButtonsOfAPanel) {
    ExpectLog("Corresponding action not found");
    TestGame game;
    SceneObject first("first"), second("second");
    std::string pressed;
    MultiActionCooldown panel;
    // The action takes its own entry out while it runs, which the panel has to withstand.
    panel.AddAction(first, [&] { pressed += "1", panel.RemoveAction(first); });
    panel.AddAction(second, [&] { pressed += "2"; });
    const auto press = [&](double time, const SceneObject& button) {
        game.Time().realSeconds = time;
        panel.ExecuteIfAllowed(button);
    };
    press(10, first);
    press(10.3, second);
    press(10.6, second);
    press(20, first);  // unknown by now: logged, and no new cooldown
    press(20.1, second);
    // One 2 comes from the pair at 10.3 and 10.6, the other from 20.1.
    EXPECT_EQ(pressed, "122");
}

TEST(SimpleCron, RunsAtRoundTimes) {
    const auto at = [](int minute, double second) {
        return DateTime(2024, 5, 1, 12, minute, 0, DateTimeKind::Utc) + TimeSpan::FromSeconds(second);
    };
    SimpleCron minutely(0, 1, 0, 0);
    EXPECT_FALSE(minutely.Evaluate(at(0, 0)));
    minutely.Start(at(0, 37));
    // The start counts as 12:00:00. 3:01 is 61 seconds after the run at 2:00 and isn't due; the
    // missed minute is not made up, and 4:00.5 is due at 120 seconds.
    const std::tuple<int, double, bool> table[] = {{0, 59.9, false}, {1, 0.2, true},   {1, 0.8, false},
                                                   {2, 0, true},     {2, 59.5, false}, {3, 1, false},
                                                   {4, 0.5, true}};
    for (const auto& [minute, second, due] : table)
        EXPECT_EQ(minutely.Evaluate(at(minute, second)), due) << minute << ":" << second;
    EXPECT_EQ(minutely.NextScheduleRemainingTime(at(0, 37.25)), TimeSpan::FromSeconds(22.75));
    EXPECT_EQ(minutely.NextScheduleRemainingTime(at(1, 0)), TimeSpan::FromSeconds(60));
    // A day and 90 seconds are 86490; time 0 is itself a round time, so a full period remains.
    EXPECT_EQ(SimpleCron(30, 1, 0, 1).NextScheduleRemainingTime(DateTime::FromUnixSeconds(0)),
              TimeSpan::FromSeconds(86490));
}

}  // namespace
}  // namespace Velmora
