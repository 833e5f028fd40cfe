/*
 * Drives scenarios by hand and compares a log of what ran with the expected order. The test
 * actions write their name to the log and keep their task in a map, so a test decides when each
 * one ends. Tasks of one step start together, and the next step starts inside the call that
 * resolves the last of them; frames are stepped where time, routines or the state after the end
 * matter.
 */
#include <gtest/gtest.h>

#include "core/tasks/scenario.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

class ScenarioTest : public testing::Test {
protected:
    // A task that notes its start and waits until the test ends it.
    Scenario::Action Noted(const std::string& name) {
        // Emplace keeps the first task under a name, so a test that starts the same names again
        // has to clear the map before.
        return [this, name](ScenarioTask task) {
            log += name;
            running.emplace(name, task);
        };
    }
    void Resolve(const std::string& name) { running.at(name).Resolve(); }
    std::function<void()> Note(const std::string& text) {
        return [this, text] { log += text; };
    }
    static Routine ResolveAfterTwoFrames(ScenarioTask task) {
        co_await NextFrame();
        co_await NextFrame();
        task.Resolve();
    }

    TestGame game;
    std::string log;
    std::map<std::string, ScenarioTask> running;
};

TEST_F(ScenarioTest, StepsFollowEachOther) {
    const Scenario scenario;
    // OnComplete belongs to the whole chain, not to this place in it: d is added later and still
    // runs before it.
    scenario.Then(Noted("a")).AddTask(Noted("b")).Then(Noted("c")).OnComplete(Note(" done"));
    scenario.Then(Noted("d"));
    scenario.Execute();
    scenario.Execute();
    EXPECT_EQ(log, "ab");
    Resolve("b");
    Resolve("b");
    EXPECT_EQ(log, "ab");
    Resolve("a");
    EXPECT_EQ(log, "abc");
    EXPECT_TRUE(running.at("a").IsCancelled());
    Resolve("c");
    EXPECT_EQ(log, "abcd");
    Resolve("d");
    EXPECT_EQ(log, "abcd done") << "inside the last Resolve";
    EXPECT_FALSE(scenario.WasCancelledOrRejected());
    game.Step();
    EXPECT_TRUE(scenario.IsCancelled() && scenario.IsRejected());
    EXPECT_THROW(scenario.Then(Noted("e")), StateError);
}

TEST_F(ScenarioTest, WaitsForTimeAndRoutines) {
    Scenario()
        .ThenWait(2)
        .Then(Noted("a"))
        .AddRoutineTask(ResolveAfterTwoFrames)
        .OnComplete(Note(" done"))
        .Execute();
    // At scale 0, 30 steps of 0.1 s don't shorten the wait. Then 19 steps make 1.9 s and two more
    // 2.1 s, so no check depends on hitting 2 s exactly.
    game.application.GetClock().SetScale(0);
    game.Step(30, 0.1);
    game.application.GetClock().SetScale(1);
    game.Step(19, 0.1);
    EXPECT_EQ(log, "");
    game.Step(2, 0.1);
    EXPECT_EQ(log, "a");
    Resolve("a");
    EXPECT_EQ(log, "a");
    game.Step(2);
    EXPECT_EQ(log, "a done");
}

TEST_F(ScenarioTest, OneRejectionEndsAll) {
    Scenario scenario;
    scenario.AddTask(Noted("a")).AddTask(Noted("b")).Then(Noted("c")).OnComplete(Note(" done"));
    scenario.OnReject([this](ScenarioTask) { log += " rejected"; });
    scenario.Execute();
    running.at("b").Reject();
    Resolve("a");
    running.at("a").Reject();
    EXPECT_EQ(log, "ab rejected");
    EXPECT_TRUE(scenario.IsRejected() && !scenario.IsCancelled());
}

TEST_F(ScenarioTest, CancellingReachesEveryTask) {
    Scenario scenario;
    // Callbacks follow their place in the chain: the one before a, then a's own, then the one
    // after b.
    scenario.OnCancel(Note(" 1")).AddTask(Noted("a")).AddDelayedTask(0.1, Noted("b")).OnCancel(Note(" 2"));
    scenario.Then(Noted("c"));
    scenario.Execute();
    running.at("a").OnCancel(Note(" a's"));
    scenario.Cancel();
    scenario.Cancel();
    Resolve("a");
    game.Step(10, 0.1);
    EXPECT_EQ(log, "a 1 a's 2");
}

TEST_F(ScenarioTest, TheSameWorkIsDoneOnceWhenItSaysSo) {
    const auto refresh = [&](TaskConcurrencyOption option) {
        // Counts the tasks noted so far. The fourth call notes none, so the fifth gets number 3
        // again.
        int number = static_cast<int>(running.size());
        Scenario()
            .AddTask([this, option, number](ScenarioTask task) {
                // Set before the name is logged, so the effect on earlier work shows first: the
                // third call ends task 1, which writes done, and then logs 2. The fourth never
                // gets to Noted.
                task.SetTaskConcurrencyOption(option);
                Noted(std::to_string(number))(task);
            })
            .OnComplete(Note("done "))
            .Execute();
    };
    refresh(TaskConcurrencyOption::Ignore);
    refresh(TaskConcurrencyOption::LastInPriority);
    EXPECT_EQ(log, "01");
    refresh(TaskConcurrencyOption::FirstInPriority);
    EXPECT_EQ(log, "01done 2") << "the last one counts";
    refresh(TaskConcurrencyOption::Ignore);
    EXPECT_EQ(log, "01done 2done ") << "the first one counts";
    // Tasks 0 and 2 were still open and give one done each; after that Ignore finds nothing
    // running and the work starts again.
    Resolve("0");
    Resolve("2");
    refresh(TaskConcurrencyOption::Ignore);
    EXPECT_EQ(log, "01done 2done done done 3");
}

TEST_F(ScenarioTest, NeitherARoutineNorASubChainIsLost) {
    Scenario()
        .Then([](ScenarioTask task) -> Routine {
            // Resolves before the routine itself has ended. A coroutine reads captures from its
            // lambda object, which would have to outlive it; this one has none.
            task.Resolve();
            co_return;
        })
        .Then([&](ScenarioTask task) {
            // Both calls must give the same chain: the task added through the first is started by
            // the second.
            task.TransformTaskToScenario().AddTask(Noted("a"));
            task.TransformTaskToScenario().Execute();
        })
        .OnComplete(Note(" done"))
        .Execute();
    game.Step();
    EXPECT_EQ(log, "a");
    Resolve("a");
    EXPECT_EQ(log, "a done");
    game.Step(2);
}

TEST_F(ScenarioTest, TasksHoldChainsOfTheirOwn) {
    ActionTask both{{Noted("a"), Noted("b")}};
    const ActionTask nothing;
    const auto build = [&] {
        return Scenario()
            .Then([&](ScenarioTask task) { nothing.Invoke(task); })
            .Then([&](ScenarioTask task) { both.Invoke(task); })
            .OnComplete(Note(" done"))
            .OnCancel(Note(" cancelled"))
            .OnReject([this](ScenarioTask) { log += " rejected"; });
    };
    build().Execute();
    Resolve("a");
    EXPECT_EQ(log, "ab");
    Resolve("b");
    EXPECT_EQ(log, "ab done");

    // Otherwise running.at would still return the ended tasks of the previous run.
    log.clear(), running.clear();
    build().Execute();
    running.at("a").Reject();
    EXPECT_EQ(log, "ab rejected");

    log.clear(), running.clear();
    const Scenario outer = build();
    outer.Execute();
    outer.Cancel();
    EXPECT_TRUE(running.at("a").IsCancelled());
    EXPECT_EQ(log, "ab cancelled");
}

}  // namespace
}  // namespace Velmora
