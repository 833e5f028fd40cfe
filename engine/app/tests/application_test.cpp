/*
 * Runs whole applications with time moved by hand and checks the order of a frame's steps, its
 * clocks, the notices to components, the life of parts and the jobs beside it. Step is one frame,
 * so a test can report or post something, step once and look at the result. Expectations after an
 * inner scope are about what the application's destructor did.
 */
#include "engine/app/application.h"

#include <gtest/gtest.h>

#include "engine/app/jobs.h"
#include "engine/base/guard.h"
#include "engine/routine/routine.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

class Listener : public Component {
public:
    // Gets "stale" instead of "focus" if HasFocus still had the old value when the notice came.
    std::string heard;
    void OnFocusChanged(bool focus) override {
        heard += focus == Application::Current().HasFocus() ? "focus " : "stale ";
    }
    void OnPauseChanged(bool) override { heard += "pause "; }
    void OnQuit() override { ++quits; }
    void OnDestroyed() override { ++destroyed; }
    // Static, because the component is destroyed before the counts are read.
    static inline int quits = 0;
    static inline int destroyed = 0;
};

TEST(Application, StepsRunInTheirOrder) {
    Application application;
    std::string order;
    application.At(FrameStep::Render).Add([&] { order += "render "; });
    application.At(FrameStep::Deliveries).Add([&] { order += "deliver "; });
    application.At(FrameStep::Movement).Add([&] { order += "move "; });
    // Posted after the handlers were added, yet expected first: posted functions run ahead of the
    // Deliveries handlers.
    application.Post([&] { order += "posted "; });
    application.Step(0.1);
    EXPECT_EQ(order, "posted deliver move render ");
}

TEST(Application, ClocksGoTheirOwnWays) {
    auto source = std::make_unique<ManualTime>();
    ManualTime& time = *source;
    Application application(std::move(source));
    Clock& clock = application.GetClock();
    clock.SetScale(0);
    application.Step(0.5);
    EXPECT_EQ(clock.Time(), 0);
    EXPECT_EQ(clock.UnscaledTime(), 0.5);
    // Moves the source between frames: RealTime sees 0.5 + 17601 at once, while UnscaledTime waits
    // for the next BeginFrame.
    time.realSeconds += 17601;
    EXPECT_EQ(clock.RealTime(), 17601.5);
    EXPECT_EQ(clock.UnscaledTime(), 0.5);
}

TEST(Application, TellsComponentsOfFocusPauseAndTheEnd) {
    Application application;
    Listener& listener = application.GetWorld().Create("L").Add<Listener>();
    application.ReportFocus(false);
    application.ReportPause(true);
    EXPECT_EQ(listener.heard, "");
    application.Step(0.1);
    EXPECT_EQ(listener.heard, "focus pause ");
    Listener::quits = Listener::destroyed = 0;
    application.Quit();
    application.Step(0.1);
    EXPECT_TRUE(application.HasQuit());
    EXPECT_EQ(Listener::quits, 1);
    EXPECT_EQ(Listener::destroyed, 1);
}

TEST(Application, PartsAreMadeOnceAndGoWithIt) {
    struct Part {
        std::shared_ptr<int> life = std::make_shared<int>();
    };
    // Watches the part without keeping it alive.
    std::weak_ptr<int> life;
    {
        Application application;
        life = application.Get<Part>().life;
        EXPECT_EQ(&application.Get<Part>(), &application.Get<Part>());
        EXPECT_FALSE(life.expired());
    }
    EXPECT_TRUE(life.expired());
    EXPECT_EQ(Application::TryCurrent(), nullptr);
}

// Uses a part of the application when it goes.
struct Heir : Component {
    struct Legacy {
        // Counts constructions, so a second Legacy made during the end would show.
        Legacy() { ++made; }
        int claims = 0;
        static inline int made = 0;
    };
    static void Claim() { ++Application::Current().Get<Legacy>().claims; }
    void OnDestroyed() override { Claim(); }
};

TEST(Application, PartsAreThereUntilObjectsAndRoutinesHaveGone) {
    {
        Application application;
        const Heir::Legacy& legacy = application.Get<Heir::Legacy>();
        StartRoutine([]() -> Routine {
            // The condition never holds, so it is the routine's destruction at the quit that makes
            // the one claim.
            AtScopeEnd atEnd([] { Heir::Claim(); });
            co_await Until([] { return false; });
        }());
        application.Quit();
        application.Step(0.1);
        EXPECT_EQ(legacy.claims, 1);
        // Made after the quit, so its claim comes during the application's destructor and still
        // needs the first Legacy.
        application.GetWorld().Create("Late").Add<Heir>();
    }
    EXPECT_EQ(Heir::Legacy::made, 1);
}

// A run whose time is moved by hand repeats exactly, however slow the other thread is.
TEST(Application, FramesWaitForTheJobsOfEarlierOnes) {
    std::string order;
    {
        Application application;
        Jobs& jobs = application.GetJobs();
        const auto slow = jobs.Run([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            order += "slow ";
            application.Post([&] { order += "posted "; });
        });
        auto failing = jobs.Run([&]() -> int { throw StateError("full"); });
        // Waits for both jobs before it delivers, so what the slow one posted still runs in this
        // frame.
        application.Step(0.1);
        EXPECT_EQ(order, "slow posted ");
        EXPECT_TRUE(IsDone(slow));
        EXPECT_THROW(failing.get(), StateError);

        // No frame follows; the destructor finishes this job, and order outlives the application.
        jobs.Run([&] { order += "last"; });
    }
    EXPECT_EQ(order, "slow posted last");
}

}  // namespace
}  // namespace Velmora
