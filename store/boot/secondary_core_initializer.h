#pragma once

#include "core/services/service_singleton.h"
#include "store/boot/core_item.h"

namespace Velmora {

// Starts the store's core items: all early ones together, and the late ones when those are ready. It doesn't know
// what they are; see GameInitializer.
class SecondaryCoreInitializer : public AbstractSingleton<SecondaryCoreInitializer> {
public:
    // Ends what is booted or still booting, has the new items added, and starts them.
    void Boot(const std::function<void()>& createItems);
    void OnSoftRestart();

    // An early item is the boot's own, a late one a component that outlives it.
    void AddEarlyItem(std::unique_ptr<ICoreItem> item);
    void AddLateItem(ICoreItem& item) { lateCoreItems.push_back({&item, nullptr}); }

    ActionTask onSessionInitialize;  // between the early and the late items
    std::function<void()> onSessionRestart;
    std::function<void()> onInitializationComplete;

private:
    struct Item {
        Ref<ICoreItem> item;
        std::unique_ptr<ICoreItem> owned;
    };

    void DeleteCoreItems();

    std::vector<Item> earlyCoreItems;
    std::vector<Item> lateCoreItems;
    std::optional<Scenario> currentLoadingScenario;
};

}  // namespace Velmora
