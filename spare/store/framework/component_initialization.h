#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/routine/routine.h"

namespace Velmora {

class ComponentInitializationManager;

// A step of a boot that waits for the steps it depends on. An id that was never added counts as done.
class ComponentInitialization {
public:
    ComponentInitialization(std::string componentId, std::vector<std::string> dependencies)
        : dependencies(std::move(dependencies)), componentId(std::move(componentId)) {}
    virtual ~ComponentInitialization() { Stop(); }

    const std::string& ComponentId() const { return componentId; }
    std::vector<std::string> dependencies;

    void Reset();  // makes it startable again, if it must be reset
    void Stop() { runInitializationRoutine.Stop(); }

protected:
    virtual Routine RunInitializationSteps() = 0;
    virtual bool MustReset() const { return false; }
    virtual void RunReset() {}

private:
    friend class ComponentInitializationManager;
    void StartInitialization(ComponentInitializationManager& manager);
    Routine Run(ComponentInitializationManager& manager);

    std::string componentId;
    RoutineHandle runInitializationRoutine;
    bool wasReset = true;
    bool isDone = false;
};

class ComponentInitializationManager {
public:
    // Throws a KeyError when the id is taken.
    void AddComponentInitialization(std::unique_ptr<ComponentInitialization> unit);

    void AddComponentInitializations(std::vector<std::unique_ptr<ComponentInitialization>> added) {
        for (auto& unit : added) AddComponentInitialization(std::move(unit));
    }
    void StartInitialization(std::function<void()> onAllCompleted);
    void StopInitialization();
    void ResetAll();

    bool IsDone() const { return isDone; }
    bool IsComponentInitializationCompleted(std::string_view id) const;
    float GetCompletionProgress() const;  // 0 without units
    Event<> OnComponentInitializationCompleted;

private:
    friend class ComponentInitialization;
    void FinishIfAllAreDone();

    std::vector<std::unique_ptr<ComponentInitialization>> units;
    std::function<void()> onAllComponentInitializationCompleted;
    bool isDone = false;
};

}  // namespace Velmora
