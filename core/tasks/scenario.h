#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/routine/routine.h"

namespace Velmora {

class Scenario;
class ScenarioHead;
struct ScenarioTaskController;

// What happens when a task begins while the same code is at work already, in any chain. The task under way
// decides.
enum class TaskConcurrencyOption {
    Ignore,           // both run
    FirstInPriority,  // the new one counts as done and doesn't begin
    LastInPriority    // the one under way counts as done
};

// What a task's code is given, to say when it is done. Copy it into whatever comes back later. As long as a
// copy is around, its chain goes on.
class ScenarioTask {
public:
    void Resolve() const;
    void Reject() const;                                  // ends the whole chain
    bool IsCancelled() const;                             // nobody waits for this task any more
    void OnCancel(std::function<void()> callback) const;  // one at a time
    void SetTaskConcurrencyOption(TaskConcurrencyOption option) const;

    // A chain inside this task: it resolves, rejects or cancels the task with itself.
    Scenario TransformTaskToScenario() const;

private:
    friend class ScenarioHead;
    explicit ScenarioTask(std::shared_ptr<ScenarioTaskController> controller)
        : controller(std::move(controller)) {}
    std::shared_ptr<ScenarioTaskController> controller;  // owns the whole chain
};

// A chain of steps that take their time. The tasks of one step begin together; when all are resolved, the
// next step begins:
//
//   Scenario()
//       .Then([this](ScenarioTask task) { LoadPrices([task] { task.Resolve(); }); })
//       .ThenWait(0.5)
//       .Then([this](ScenarioTask task) { Show(); task.Resolve(); })
//       .OnComplete([this] { isOpen = true; })
//       .Execute();
//
// For what one class does on its own, a routine reads better. Add all tasks before their step begins.
class Scenario {
public:
    using Action = std::function<void(ScenarioTask)>;
    using RoutineAction = std::function<Routine(ScenarioTask)>;

    Scenario();  // a new chain; this is its first step

    // To this step.
    Scenario AddTask(Action action) const;
    Scenario AddDelayedTask(double seconds, Action action) const;  // of game time
    Scenario AddRoutineTask(RoutineAction routine) const;          // which resolves the task itself

    // A new step at the end of the chain; or this one, while it has no task.
    Scenario Then() const;
    Scenario Then(Action action) const { return Then().AddTask(std::move(action)); }
    // As an Action a routine would be thrown away, and the chain would wait for ever.
    template <std::invocable<ScenarioTask> Function>
        requires std::is_same_v<std::invoke_result_t<Function, ScenarioTask>, Routine>
    Scenario Then(Function routine) const {
        return Then().AddRoutineTask(std::move(routine));
    }
    template <std::invocable<ScenarioTask> Function>
        requires std::is_same_v<std::invoke_result_t<Function, ScenarioTask>, Routine>
    Scenario AddTask(Function routine) const {
        return AddRoutineTask(std::move(routine));
    }
    Scenario ThenWait(double seconds) const;

    Scenario OnComplete(std::function<void()> callback) const;
    Scenario OnReject(Action callback) const;                 // told the task that rejected
    Scenario OnCancel(std::function<void()> callback) const;  // any number

    void Execute() const;  // from the first step
    void Cancel() const;

    // In the frame after its end a chain answers yes to all of them, however it ended.
    bool IsCancelled() const;
    bool IsRejected() const;
    bool WasCancelledOrRejected() const { return IsCancelled() || IsRejected(); }

private:
    friend class ScenarioTask;
    Scenario(std::shared_ptr<ScenarioHead> head, std::size_t step) : head(std::move(head)), step(step) {}
    std::shared_ptr<ScenarioHead> head;
    std::size_t step;
};

// Several actions as one task.
struct ActionTask {
    std::vector<Scenario::Action> actions;
    void Invoke(const ScenarioTask& incomingTask) const;
};

}  // namespace Velmora
