#pragma once

#include "spare/store/framework/singleton.h"
#include "store/boot/core_item.h"

namespace Velmora {

// Runs the framework's save system, on the device only, while the store is booted.
class SaveManager : public ScenarioComponentSingleton<SaveManager>, public ICoreItem {
public:
    void CoreItemInitializeTask(ScenarioTask task) override;
    void CoreItemDestroy() override { isRunning = false; }
    void OnUpdate() override;

private:
    bool isRunning = false;
};

}  // namespace Velmora
