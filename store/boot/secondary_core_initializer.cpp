/*
 * Boots the store's core items in steps and ends them again before the next boot or at a soft
 * restart. Boot clears both lists, lets createItems refill them, and builds one scenario from
 * them, so an item added after that isn't started by it.
 */
#include "store/boot/secondary_core_initializer.h"

#include "core/util/safe_invoke.h"

namespace Velmora {
namespace {

Scenario::Action Starting(Ref<ICoreItem> item) {
    return [item](ScenarioTask task) { item->CoreItemInitializeTask(task); };
}

}  // namespace

void SecondaryCoreInitializer::AddEarlyItem(std::unique_ptr<ICoreItem> item) {
    // Braces evaluate from left to right, so the pointer is read before the move empties item.
    earlyCoreItems.push_back({item.get(), std::move(item)});
}

void SecondaryCoreInitializer::Boot(const std::function<void()>& createItems) {
    DeleteCoreItems();
    createItems();

    const Scenario boot = currentLoadingScenario.emplace();
    for (const Item& early : earlyCoreItems) boot.AddTask(Starting(early.item));
    const Scenario second = boot.Then([this](ScenarioTask task) { onSessionInitialize.Invoke(task); });
    for (const Item& late : lateCoreItems) second.AddTask(Starting(late.item));
    boot.Then([this](ScenarioTask task) {
        SafeInvoke(onInitializationComplete);
        task.Resolve();
    });
    // Set before Execute, because items may resolve their tasks at once.
    boot.OnComplete([this] { currentLoadingScenario.reset(); });
    boot.Execute();
}

void SecondaryCoreInitializer::OnSoftRestart() {
    DeleteCoreItems();
    SafeInvoke(onSessionRestart);
}

// The late ones first: they say goodbye over the bridges.
void SecondaryCoreInitializer::DeleteCoreItems() {
    // Each member is emptied before its contents are ended, so a nested call finds nothing to end
    // twice.
    if (const auto running = std::exchange(currentLoadingScenario, std::nullopt)) running->Cancel();
    for (std::vector<Item>* items : {&lateCoreItems, &earlyCoreItems}) {
        for (const Item& ended : std::exchange(*items, {})) {
            if (ended.item) Guard("ending a part of the store", [&] { ended.item->CoreItemDestroy(); });
        }
    }
}

}  // namespace Velmora
