/*
 * Runs routines on one shared component for callers that have none of their own; a delayed call is
 * a small routine started the same way.
 */
#include "core/routine/routine_runner.h"

namespace Velmora {

namespace {
// The function is taken by value, so it lives in the coroutine until the delay is over; a
// reference could dangle by then.
Routine InvokeFunction(std::function<void()> function, double delay) {
    co_await Seconds(delay);
    if (function) function();
}
}  // namespace

RoutineHandle RoutineRunner::RunRoutine(Routine routine) {
    const Ref<RoutineRunner> runner = Instance();
    return runner ? StartRoutine(*runner, std::move(routine)) : RoutineHandle();
}

void RoutineRunner::StopAllRoutines() {
    if (const Ref<RoutineRunner> runner = ExistingInstance()) Velmora::StopAllRoutines(*runner);
}

RoutineHandle RoutineRunner::DelayedInvokation(std::function<void()> delayedFunction, double delay) {
    return RunRoutine(InvokeFunction(std::move(delayedFunction), delay));
}

}  // namespace Velmora
