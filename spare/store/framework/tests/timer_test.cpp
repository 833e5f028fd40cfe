/*
 * Checks that timers count time spent away from the game, how loops report, and which kinds of
 * pause stop which timer. Expected values are simply the duration less the seconds that should
 * have counted.
 */
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/time/application_state.h"
#include "spare/store/framework/time/framework_timer.h"

namespace Velmora {
namespace {

using SpareTimers = FrameworkTest;

TEST_F(SpareTimers, GoOnWhileThePlayerIsAway) {
    TimeManager::Instance();
    Run(1);  // until the backend has told the time
    ApplicationStateMonitor::Initialize();
    const auto timer = FrameworkTimer::Start(100, nullptr);
    game->application.ReportPause(true);
    game->Step();
    // The clock moves on without any frames: 100 - 60 away - 1 run leaves 39.
    game->Time().Advance(60);
    game->application.ReportPause(false);
    Run(1);
    EXPECT_NEAR(timer->TimeRemaining(), 39, 0.5);
}

TEST_F(SpareTimers, LoopPauseAndRestart) {
    std::string log;
    const auto timer = FrameworkTimer::Start(5, [&] { log += "end "; }, 2, [&] { log += "loop "; });
    Run(9.9);
    // Each loop lasts 5 seconds, and the last one reports "loop" before "end".
    EXPECT_EQ(log, "loop ");
    Run(0.5);
    EXPECT_EQ(log, "loop loop end ");
    EXPECT_TRUE(timer->IsComplete() && !timer->IsActive() && !timer->IsRegistered());

    timer->Restart();
    game->Step(1, 0);
    timer->Restart();
    const auto pausable = FrameworkTimer::Start(5, nullptr);
    pausable->SetPausable();
    TimeManager::Instance().GlobalPause();
    Run(1);
    TimeManager::Instance().ResumeGlobalPause();
    // The global pause stopped both timers. This one stops only the pausable timer, so 5 - 2 = 3
    // and 5 - 1 = 4 remain.
    PauseSystem::Pause();
    Run(1);
    PauseSystem::Resume();
    Run(1);
    EXPECT_NEAR(timer->TimeRemaining(), 3, 0.01);
    EXPECT_NEAR(pausable->TimeRemaining(), 4, 0.01);
}

}  // namespace
}  // namespace Velmora
