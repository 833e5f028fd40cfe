/*
 * Runs chains of steps whose tasks are done when their code says so. Scenario and ScenarioTask are
 * handles; the ScenarioHead behind them owns the tasks and does the work. Execute starts the first
 * step, a Resolve takes its task off the step's list, and the one that empties the list starts the
 * next step. Completing, cancelling and rejecting lead to a disposal at the end of the frame,
 * which drops the callbacks. A list of running tasks, shared by the whole application, lets a new
 * task find others with the same code.
 */
#include "core/tasks/scenario.h"

#include <deque>

#include "core/routine/routine_runner.h"

namespace Velmora {

// One task of a chain. A ScenarioTask reaches it through a pointer that owns the chain, so head is
// valid as long as such a handle exists.
struct ScenarioTaskController {
    ScenarioHead& head;
    std::size_t step;
    const void* method;  // the same for tasks with the same code
    std::function<RoutineHandle(ScenarioTask)> start;

    bool isAttached = true;  // until it is resolved, rejected or cancelled
    bool isStarted = false;
    RoutineHandle running{};
    std::function<void()> onCancel{};
    std::weak_ptr<ScenarioHead> subChain{};
    TaskConcurrencyOption concurrency = TaskConcurrencyOption::Ignore;
};

namespace {

// The tasks under way in all chains. The application's own.
struct ScenarioTaskExecutor {
    std::vector<std::weak_ptr<ScenarioTaskController>> tasks;
    // Until their tasks' chains are disposed. Those can't own them, since they are owned by them.
    std::vector<std::shared_ptr<ScenarioHead>> subChains;
};

// Every lambda has a type of its own; functions are told by their address.
template <class Result>
const void* MethodOf(const std::function<Result(ScenarioTask)>& code) {
    if (const auto* function = code.template target<Result (*)(ScenarioTask)>()) {
        return reinterpret_cast<const void*>(*function);
    }
    // Two closures made by the same lambda expression get the same id, whatever they have
    // captured.
    return &code.target_type();
}

}  // namespace

// A whole chain. Whoever holds a step or a task of it keeps it alive.
class ScenarioHead : public std::enable_shared_from_this<ScenarioHead> {
public:
    std::function<void()> onCompleteCallback;
    std::vector<std::function<void()>> onCancelCallback;
    Scenario::Action onRejectCallback;
    bool isMarkCancelled = false;
    bool isMarkRejected = false;
    bool isDisposed = false;

    std::size_t AppendStep(std::size_t current) {
        CheckAlive();
        // A new chain has an empty step 0, so the first Then returns that one; once it has a task,
        // the next Then adds step 1.
        if (Tasks(current).empty()) return current;
        steps.emplace_back();
        return steps.size() - 1;
    }

    void AddTask(std::size_t step, const void* method, std::function<RoutineHandle(ScenarioTask)> start) {
        CheckAlive();
        // A deque leaves its elements in place when it grows at the end, so the pointers kept in
        // steps and in the callback below stay valid.
        ScenarioTaskController& task = controllers.emplace_back(*this, step, method, std::move(start));
        Tasks(step).push_back(&task);
        // Captures a bare this: a shared pointer stored in the head itself would keep the chain
        // alive.
        onCancelCallback.push_back([this, &task] { CancelTask(task); });
    }

    void Execute() {
        if (isRunning || isDisposed) return;
        isRunning = true;
        ExecuteStep(0);
    }

    void Cancel() {
        if (IsOver()) return;
        isMarkCancelled = true;
        // Goes over a copy, since a callback may add another one to the list. The mark set above
        // makes a nested Cancel return at once.
        for (const auto& callback : std::vector(onCancelCallback)) callback();
        ScheduleDisposal();
    }

    void Resolve(ScenarioTaskController& task) {
        // Detached first, so a second Resolve or a late Reject of the same task does nothing.
        if (!std::exchange(task.isAttached, false) || IsOver()) return;
        std::erase(Tasks(task.step), &task);
        // With A and B in a step, A's Resolve leaves B in the list; B's empties it and starts the
        // next step within this call.
        if (Tasks(task.step).empty()) ExecuteStep(task.step + 1);
    }

    void Reject(ScenarioTaskController& task) {
        if (!std::exchange(task.isAttached, false)) return;
        if (!IsOver()) {
            // Marked before the callback runs: in a chain inside a task the callback rejects the
            // outer task, which then cancels this chain, and that Cancel has to find it over.
            isMarkRejected = true;
            if (onRejectCallback) onRejectCallback(Handle(task));
            ScheduleDisposal();
        }
        if (const auto subChain = task.subChain.lock()) subChain->Cancel();
        // By index, because a callback may add tasks, which invalidates the iterators of the
        // deque. The chain is over by now, so the nested Rejects don't call onRejectCallback
        // again.
        for (std::size_t i = 0; i < controllers.size(); ++i) {
            ScenarioTaskController& other = controllers[i];
            if (!other.isStarted || !other.isAttached) continue;
            other.running.Stop();
            Reject(other);
        }
    }

private:
    bool IsOver() const { return isMarkCancelled || isMarkRejected || isDisposed; }
    void CheckAlive() const {
        if (isDisposed) throw StateError("This scenario is over; make a new one");
    }
    std::vector<ScenarioTaskController*>& Tasks(std::size_t step) { return steps[step]; }
    ScenarioTask Handle(ScenarioTaskController& task) {
        // Points at the task but shares the ownership of the head, so a weak pointer made from it
        // expires with the whole chain.
        return ScenarioTask(std::shared_ptr<ScenarioTaskController>(shared_from_this(), &task));
    }

    void ExecuteStep(std::size_t step) {
        if (step == steps.size()) {
            isRunning = false;
            if (onCompleteCallback) onCompleteCallback();
            ScheduleDisposal();
            return;
        }
        // A copy, because a task that resolves while it starts is erased from the step's own list
        // during this loop.
        const auto tasks = Tasks(step);
        // A step without tasks is passed over; the loop below then has nothing to go through.
        if (tasks.empty()) ExecuteStep(step + 1);
        for (ScenarioTaskController* task : tasks) {
            // The task started before may have ended the chain, and then the rest must not begin.
            if (IsOver()) return;
            if (!MayStart(*task)) {
                Resolve(*task);
                continue;
            }
            task->isStarted = true;
            task->running = task->start(Handle(*task));
        }
    }

    bool MayStart(ScenarioTaskController& task) {
        auto& running = Application::Current().Get<ScenarioTaskExecutor>().tasks;
        std::vector<std::shared_ptr<ScenarioTaskController>> replaced;
        std::erase_if(running,
                      [](const auto& other) { return other.expired() || !other.lock()->isAttached; });
        for (const auto& entry : running) {
            const auto other = entry.lock();
            if (other->method != task.method) continue;
            if (other->concurrency == TaskConcurrencyOption::FirstInPriority) return false;
            if (other->concurrency == TaskConcurrencyOption::LastInPriority) replaced.push_back(other);
        }
        // Done after the loop for two reasons: a FirstInPriority task further on may still refuse
        // the new one, and then nothing is to be replaced; and Resolve can start further steps,
        // which add to running and would break the iteration.
        for (const auto& other : replaced) {
            other->running.Stop();
            other->head.Resolve(*other);
        }
        running.push_back(Handle(task).controller);
        return true;
    }

    void CancelTask(ScenarioTaskController& task) {
        if (task.onCancel) task.onCancel();
        task.running.Stop();
        if (!std::exchange(task.isAttached, false)) return;
        if (const auto subChain = task.subChain.lock()) subChain->Cancel();
    }

    // Handlers of this frame may still ask about the chain.
    void ScheduleDisposal() {
        // One disposal is enough, however often the end is reported. The routine holds the chain
        // until then.
        if (!std::exchange(readyToDispose, true))
            RoutineRunner::RunRoutine(DisposeAtEndOfFrame(shared_from_this()));
    }
    static Routine DisposeAtEndOfFrame(std::shared_ptr<ScenarioHead> head) {
        co_await EndOfFrame();
        head->Dispose();
    }
    // Lets go of all that the callbacks hold, which may be this chain itself.
    void Dispose() {
        isDisposed = true;
        onCompleteCallback = nullptr;
        onRejectCallback = nullptr;
        onCancelCallback.clear();
        for (ScenarioTaskController& task : controllers) {
            // A task that ended its chain from within its own start handed over its handle only
            // afterwards, so it is stopped here.
            task.running.Stop();
            task.isAttached = false;
            task.start = nullptr;
            task.onCancel = nullptr;
            if (const auto subChain = task.subChain.lock())
                std::erase(Application::Current().Get<ScenarioTaskExecutor>().subChains, subChain);
        }
    }

    std::vector<std::vector<ScenarioTaskController*>> steps{1};  // those not yet resolved
    std::deque<ScenarioTaskController> controllers;
    bool isRunning = false;
    bool readyToDispose = false;
};

void ScenarioTask::Resolve() const {
    // The call may destroy the callback that holds this very handle; the copy keeps the task and
    // its chain until it returns.
    const auto alive = controller;
    alive->head.Resolve(*alive);
}

void ScenarioTask::Reject() const {
    const auto alive = controller;
    alive->head.Reject(*alive);
}

bool ScenarioTask::IsCancelled() const {
    // Also true once the task itself is resolved or rejected.
    return controller->head.isMarkCancelled || !controller->isAttached;
}

void ScenarioTask::OnCancel(std::function<void()> callback) const {
    controller->onCancel = std::move(callback);
}

void ScenarioTask::SetTaskConcurrencyOption(TaskConcurrencyOption option) const {
    controller->concurrency = option;
}

Scenario ScenarioTask::TransformTaskToScenario() const {
    // While the inner chain exists, asking again gives its first step and not a second chain.
    if (const auto subChain = controller->subChain.lock()) return Scenario(subChain, 0);
    Scenario scenario;
    controller->subChain = scenario.head;
    Application::Current().Get<ScenarioTaskExecutor>().subChains.push_back(scenario.head);
    const ScenarioTask task = *this;
    scenario.OnComplete([task] { task.Resolve(); });
    scenario.OnReject([task](const ScenarioTask&) { task.Reject(); });
    // The two chains cancel each other. The one that began is marked already, so the call that
    // comes back to it returns at once.
    scenario.OnCancel([task] { task.controller->head.Cancel(); });
    return scenario;
}

Scenario::Scenario() : head(std::make_shared<ScenarioHead>()), step(0) {}

Scenario Scenario::AddTask(Action action) const {
    head->AddTask(step, MethodOf(action), [action = std::move(action)](const ScenarioTask& task) {
        action(task);
        // There is no routine to stop here; what an action leaves running has to be ended through
        // OnCancel.
        return RoutineHandle();
    });
    return *this;
}

Scenario Scenario::AddDelayedTask(double seconds, Action action) const {
    head->AddTask(step, MethodOf(action), [seconds, action = std::move(action)](const ScenarioTask& task) {
        // The captured task keeps the chain alive during the delay.
        return RoutineRunner::DelayedInvokation([action, task] { action(task); }, seconds);
    });
    return *this;
}

Scenario Scenario::AddRoutineTask(RoutineAction routine) const {
    head->AddTask(step, MethodOf(routine), [routine = std::move(routine)](const ScenarioTask& task) {
        return RoutineRunner::RunRoutine(routine(task));
    });
    return *this;
}

Scenario Scenario::Then() const {
    return Scenario(head, head->AppendStep(step));
}

Scenario Scenario::ThenWait(double seconds) const {
    return Then().AddDelayedTask(seconds, [](const ScenarioTask& task) { task.Resolve(); });
}

Scenario Scenario::OnComplete(std::function<void()> callback) const {
    head->onCompleteCallback = std::move(callback);
    return *this;
}

Scenario Scenario::OnReject(Action callback) const {
    head->onRejectCallback = std::move(callback);
    return *this;
}

Scenario Scenario::OnCancel(std::function<void()> callback) const {
    head->onCancelCallback.push_back(std::move(callback));
    return *this;
}

void Scenario::Execute() const {
    const auto alive = head;
    alive->Execute();
}

void Scenario::Cancel() const {
    const auto alive = head;
    alive->Cancel();
}

bool Scenario::IsCancelled() const {
    return head->isMarkCancelled || head->isDisposed;
}

bool Scenario::IsRejected() const {
    return head->isMarkRejected || head->isDisposed;
}

void ActionTask::Invoke(const ScenarioTask& incomingTask) const {
    const Scenario scenario = incomingTask.TransformTaskToScenario();
    // They share the first step, so they begin together, and the incoming task resolves with the
    // last of them. Without actions the chain completes at once and resolves the task.
    for (const auto& action : actions) scenario.AddTask(action);
    scenario.Execute();
}

}  // namespace Velmora
