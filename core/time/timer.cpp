/*
 * Takes each frame's game time off the remaining time and ends in the frame that reaches zero or
 * less.
 */
#include "core/time/timer.h"

#include "core/util/safe_invoke.h"
#include "engine/app/application.h"

namespace Velmora {

Timer::Timer(double duration, std::function<void()> onTick, std::function<void()> onComplete)
    : onComplete(std::move(onComplete)), onTick(std::move(onTick)), span(duration), remainingTime(duration) {}

void Timer::Update() {
    if (isPaused) return;
    remainingTime -= Application::Current().GetClock().DeltaTime();
    if (remainingTime <= 0)
        End();
    else
        SafeInvoke(onTick);
}

void Timer::End() {
    // Paused before the callback, so a Resume in onComplete isn't undone.
    isPaused = true;
    SafeInvoke(onComplete);
}

}  // namespace Velmora
