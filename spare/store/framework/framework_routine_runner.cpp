#include "spare/store/framework/framework_routine_runner.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

namespace {

constexpr std::string_view ROUNTINE_RUNNER_NAME = "RoutineRunner";

struct RunnerState {
    Ref<FrameworkRoutineHost> routineHost;
};

Ref<FrameworkRoutineHost>& Host() {
    return Application::Current().Get<RunnerState>().routineHost;
}

Routine CallLater(std::function<void()> delayedFunction, double delay) {
    co_await Seconds(delay);
    SafeInvoke(delayedFunction);
}

}  // namespace

RoutineHandle FrameworkRoutineRunner::RunRoutine(Routine routine) {
    if (Application::Current().IsQuitting()) return {};
    if (!Host()) {
        World& world = Application::Current().GetWorld();
        Host() = world.FindFirst<FrameworkRoutineHost>();
        if (!Host()) Host() = &world.Create(ROUNTINE_RUNNER_NAME).Add<FrameworkRoutineHost>();
        world.Keep(Host()->Object());
    }
    return StartRoutine(*Host(), std::move(routine));
}

void FrameworkRoutineRunner::StopAllRoutines() {
    if (Host()) Velmora::StopAllRoutines(*Host());
}

RoutineHandle FrameworkRoutineRunner::DelayedInvokation(std::function<void()> delayedFunction, double delay) {
    return RunRoutine(CallLater(std::move(delayedFunction), delay));
}

}  // namespace Velmora
