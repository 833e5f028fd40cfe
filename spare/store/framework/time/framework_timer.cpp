/*
 * Runs countdowns that TimeManager ticks. Activate registers a timer, each tick takes the elapsed
 * time off and reports it through onTick, and zero ends a loop. The last loop unregisters the
 * timer before onComplete runs. Pause only makes Tick return early and leaves the timer
 * registered.
 */
#include "spare/store/framework/time/framework_timer.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

std::shared_ptr<FrameworkTimer> FrameworkTimer::Start(double seconds, std::function<void()> onComplete,
                                                      int loops, std::function<void()> onLoopComplete) {
    const auto timer = std::make_shared<FrameworkTimer>();
    timer->length = timer->timeRemaining = seconds;
    timer->totalLoops = loops;
    timer->onComplete = std::move(onComplete);
    timer->onLoopComplete = std::move(onLoopComplete);
    // At zero or less the timer reads as complete at once, yet its callbacks still wait for the
    // first tick.
    timer->isComplete = seconds <= 0;
    timer->Activate();
    return timer;
}

void FrameworkTimer::Stop() {
    loopCount = 0;
    isComplete = false;
    timeRemaining = length;
    // Arms CompleteLoop again, which ignores calls once the last loop has ended.
    shouldComplete = true;
    Deactivate();
}

void FrameworkTimer::Restart() {
    Stop();
    Activate();
}

void FrameworkTimer::Clear() {
    Deactivate();
    onTick = nullptr;
    onLoopComplete = onComplete = nullptr;
}

void FrameworkTimer::SetPausable() {
    isGlobalPausable = true;
    TimeManager::Instance().SetTimerGlobalPausable(*this);
}

void FrameworkTimer::CheatedTick(double deltaTime) {
    if (affectedByTimeCheats) Tick(deltaTime);
}

void FrameworkTimer::Tick(double deltaTime) {
    if (!isActive) return;
    timeRemaining -= deltaTime;
    // The remainder may be negative here: 0.1 left and a frame of 0.25 report -0.15.
    SafeInvoke(onTick, totalLoops == LOOP_FOREVER ? deltaTime : timeRemaining);
    if (timeRemaining <= 0) CompleteLoop();
}

void FrameworkTimer::CompleteLoop() {
    if (!shouldComplete) return;
    timeRemaining = 0;
    ++loopCount;
    SafeInvoke(onLoopComplete);
    // With 3 loops, counts 1 and 2 refill the time and 3 completes; a negative total never does.
    if (totalLoops < 0 || loopCount < totalLoops) {
        timeRemaining = length;
        return;
    }
    shouldComplete = false;
    isComplete = true;
    Deactivate();  // first, so that the callback may restart it
    SafeInvoke(onComplete);
}

// Needs a timer owned by a shared_ptr, because of shared_from_this.
void FrameworkTimer::Activate() {
    isActive = true;
    TimeManager::Instance().RegisterTimer(shared_from_this());
    // Unregistering cleared the group flag, so a restarted timer has to join again.
    if (isGlobalPausable) SetPausable();
}

void FrameworkTimer::Deactivate() {
    isActive = false;
    if (IsRegistered()) TimeManager::Instance().UnregisterTimer(*this);
}

}  // namespace Velmora
