#pragma once

#include "core/tasks/scenario.h"

namespace Velmora {

// One of the things that the store's boot starts and ends. Implementers are Tracked.
class ICoreItem {
public:
    virtual ~ICoreItem() = default;
    virtual void CoreItemInitializeTask(ScenarioTask task) = 0;  // resolves the task when it is ready
    virtual void CoreItemDestroy() = 0;
};

}  // namespace Velmora
