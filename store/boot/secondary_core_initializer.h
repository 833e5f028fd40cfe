#pragma once

#include "store/boot/core_item.h"
#include "store/framework/singleton.h"

namespace Velmora {

// Starts the store's core items: all early ones together, and the late ones when those are ready. It doesn't know
// what they are; see GameInitializer.
class SecondaryCoreInitializer : public ScenarioComponentSingleton<SecondaryCoreInitializer> {
public:
    // Ends what is booted or still booting, has the new items added, and starts them.
    void Boot(const std::function<void()>& createItems);
    void OnSoftRestart();

    // An item is the boot's own, or a singleton that outlives it.
    void AddEarlyItem(std::unique_ptr<ICoreItem> item);
    void AddEarlyItem(ICoreItem& singleton) { earlyCoreItems.push_back({&singleton, nullptr}); }
    void AddLateItem(ICoreItem& singleton) { lateCoreItems.push_back({&singleton, nullptr}); }

    ActionTask onSessionInitialize;  // between the early and the late items
    std::function<void()> onSessionRestart;
    std::function<void()> onInitializationComplete;

private:
    struct Item {
        Ref<ICoreItem> item;
        std::unique_ptr<ICoreItem> owned;
    };

    void DestroyComponent() override { DeleteCoreItems(); }
    void DeleteCoreItems();

    std::vector<Item> earlyCoreItems;
    std::vector<Item> lateCoreItems;
    std::optional<Scenario> currentLoadingScenario;
};

}  // namespace Velmora
