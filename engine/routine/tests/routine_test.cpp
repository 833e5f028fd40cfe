/*
 * Runs routines frame by frame through an Application and checks when they resume, fail and end.
 * The coroutines of one component append words to its diary, so a single string shows which parts
 * ran and in what order. The tests start routines, call Step by hand and compare the diary between
 * the steps.
 */
#include "engine/routine/routine.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

class Walker : public Component {
public:
    std::string diary;

    Routine Inner() {
        diary += "in ";
        co_await NextFrame();
        diary += "out ";
    }
    Routine Nothing() { co_return; }
    Routine Walk() {
        diary += "start ";
        // Nothing ends without waiting, so Walk goes straight on into Inner. That is why "start in
        // " is there before the first step.
        co_await Nothing();
        co_await Inner();
        co_await Seconds(1);
        diary += "end ";
    }
    Routine HideYourself() {
        co_await NextFrame();
        Object().SetActive(false);
        diary += "still ";
        co_await NextFrame();
        diary += "never ";
    }
    Routine Fail() {
        co_await NextFrame();
        throw StateError("stumbled");
    }
    Routine FailInside() {
        try {
            co_await Fail();
        } catch (const StateError&) {
            diary += "caught ";
        }
    }
    Routine EndsOfFrames() {
        co_await EndOfFrame();
        diary += "one ";
        co_await EndOfFrame();
        diary += "two ";
    }
};

class RoutineTest : public testing::Test {
protected:
    // Must stay above the walker: members are initialised in the order of their declaration, and
    // the walker is made in this application's world.
    Application application;
    Walker& walker = application.GetWorld().Create("W").Add<Walker>();
};

TEST_F(RoutineTest, RunsToItsFirstWaitInsideTheStartAndNeverTwiceAFrame) {
    Routine made = walker.Walk();
    EXPECT_EQ(walker.diary, "");
    const RoutineHandle handle = StartRoutine(walker, std::move(made));
    EXPECT_EQ(walker.diary, "start in ");
    application.Step(0.5);
    EXPECT_EQ(walker.diary, "start in out ");
    // The first step ended Inner and began the wait of one second. This one brings it to 0.5 s,
    // the next to 1.0 s, and only then does Walk end.
    application.Step(0.5);
    EXPECT_TRUE(handle.IsRunning());
    application.Step(0.5);
    EXPECT_EQ(walker.diary, "start in out end ");
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, EndsWithItsObjectButNotWithTheEnabledFlag) {
    ExpectLog("the object is inactive");
    StartRoutine(walker, walker.HideYourself());
    StartRoutine(walker, walker.Walk());
    // Drops the "start in " that Walk wrote inside its start, so that only what the steps add is
    // compared.
    walker.diary.clear();
    walker.SetEnabled(false);
    application.Step(0.1);
    application.Step(0.1);
    // Hiding the object lets the code that is running go on to its next wait, hence "still ".
    // Neither "never " nor Walk's "out " follows, while the disabled flag alone stopped nothing.
    EXPECT_EQ(walker.diary, "still ");
    EXPECT_FALSE(StartRoutine(walker, walker.Walk()).IsRunning()) << "the object is hidden";
}

TEST_F(RoutineTest, ErrorsTravelToTheOneThatWaits) {
    ExpectLog("stumbled");
    StartRoutine(walker, walker.FailInside());
    // No routine waits for this one, so its error can't be caught by another as in FailInside.
    StartRoutine(walker, walker.Fail());
    application.Step(0.1);
    application.Step(0.1);
    EXPECT_EQ(walker.diary, "caught ");
    EXPECT_EQ(application.GetRoutines().Count(), 0u);
}

TEST_F(RoutineTest, StoppingCancelsTheWait) {
    bool cancelled = false;
    const auto waitForever = [](bool* cancelled) -> Routine {
        co_await Wait{Wait::Kind::Condition, [] { return false; }, [cancelled] { *cancelled = true; }};
    };
    RoutineHandle handle = StartRoutine(walker, waitForever(&cancelled));
    application.Step(0.1);
    handle.Stop();
    EXPECT_TRUE(cancelled);
    EXPECT_FALSE(handle.IsRunning());
}

// What a routine keeps may lean on its component.
TEST_F(RoutineTest, IsGoneBeforeItsComponentIs) {
    // The walker is a parameter and not a capture: parameters are copied into the coroutine, while
    // captures die with this temporary lambda.
    StartRoutine(walker, [](Walker* walker) -> Routine {
        // Runs when the coroutine is torn down and writes to the walker, which must still exist
        // then.
        AtScopeEnd atEnd([=] { walker->diary += "over "; });
        co_await Until([] { return false; });
    }(&walker));
    // Started without an owner, so it outlasts the walker's routine and can look at the diary
    // right after Destroy.
    StartRoutine([](const Walker* walker) -> Routine {
        co_await EndOfFrame();
        walker->Object().Destroy();
        EXPECT_EQ(walker->diary, "over ");
    }(&walker));
    application.Step(0.1);
    application.Step(0.1);
}

TEST_F(RoutineTest, AnEndOfFrameAskedForInOneIsTheNext) {
    StartRoutine(walker, walker.EndsOfFrames());
    application.Step(0.1);
    EXPECT_EQ(walker.diary, "one ");
    application.Step(0.1);
    EXPECT_EQ(walker.diary, "one two ");
}

}  // namespace
}  // namespace Velmora
