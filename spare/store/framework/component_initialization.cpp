/*
 * Runs the steps of a boot as one routine per unit, each waiting until the units it depends on are
 * done. The manager starts the units, and every unit that finishes raises the manager's event and
 * lets it check whether all are done. When they are, the callback given to StartInitialization is
 * called once. Units that depend on each other in a circle would wait forever.
 */
#include "spare/store/framework/component_initialization.h"

#include "core/util/safe_invoke.h"
#include "spare/store/framework/framework_debug_tools.h"
#include "spare/store/framework/framework_routine_runner.h"

namespace Velmora {

void ComponentInitialization::StartInitialization(ComponentInitializationManager& manager) {
    // The flag is true at first, so the first start runs. Later starts do nothing until a Reset
    // that applies sets it again, even if the unit was stopped halfway.
    if (std::exchange(wasReset, false))
        runInitializationRoutine = FrameworkRoutineRunner::RunRoutine(Run(manager));
}

Routine ComponentInitialization::Run(ComponentInitializationManager& manager) {
    for (bool isReady = false; !isReady;) {
        isReady = std::ranges::all_of(dependencies, [&](const std::string& id) {
            return manager.IsComponentInitializationCompleted(id);
        });
        // Awaited even when the dependencies are ready, so no unit runs its steps in the same call
        // that starts it.
        co_await EndOfFrame();
    }
    co_await RunInitializationSteps();
    isDone = true;
    // isDone is already set here, so listeners that read the progress see this unit counted.
    manager.OnComponentInitializationCompleted();
    manager.FinishIfAllAreDone();
}

void ComponentInitialization::Reset() {
    if (!MustReset()) return;
    // Stopped first, so that the old run can't continue and mark the unit as done after the reset.
    Stop();
    wasReset = true;
    RunReset();
    isDone = false;
}

void ComponentInitializationManager::AddComponentInitialization(
    std::unique_ptr<ComponentInitialization> unit) {
    for (const auto& other : units) {
        if (other->ComponentId() == unit->ComponentId())
            throw KeyError(unit->ComponentId() + " was added before");
    }
    units.push_back(std::move(unit));
}

void ComponentInitializationManager::StartInitialization(std::function<void()> onAllCompleted) {
    onAllComponentInitializationCompleted = std::move(onAllCompleted);
    isDone = false;
    if (units.empty()) {
        return FrameworkDebugTools::LogError(
            "Nothing to initialize. Must add components to initialize before calling StartInitialization.");
    }
    for (const auto& unit : units) unit->StartInitialization(*this);
    FinishIfAllAreDone();  // after a reset that applied to none
}

void ComponentInitializationManager::StopInitialization() {
    for (const auto& unit : units) unit->Stop();
}

void ComponentInitializationManager::ResetAll() {
    for (const auto& unit : units) unit->Reset();
}

bool ComponentInitializationManager::IsComponentInitializationCompleted(std::string_view id) const {
    return std::ranges::none_of(units,
                                [&](const auto& unit) { return unit->ComponentId() == id && !unit->isDone; });
}

float ComponentInitializationManager::GetCompletionProgress() const {
    const auto done = std::ranges::count_if(units, [](const auto& unit) { return unit->isDone; });
    // Without units the division would be by zero. With one of four units done the result is 0.25.
    return units.empty() ? 0 : static_cast<float>(done) / static_cast<float>(units.size());
}

void ComponentInitializationManager::FinishIfAllAreDone() {
    isDone = std::ranges::all_of(units, [](const auto& unit) { return unit->isDone; });
    // The callback is taken out before the call, so it can't run twice, and it may itself start a
    // new initialization with another callback.
    if (isDone) SafeInvoke(std::exchange(onAllComponentInitializationCompleted, nullptr));
}

}  // namespace Velmora
