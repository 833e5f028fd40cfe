/*
 * Hands out context triggers by id, creating each through a factory when it is first needed, and
 * keeps their values in a save component. Initialize restores a trigger for every saved value.
 * Listeners attach to a trigger and share one instance per id. When the last listener detaches,
 * the trigger is disposed of and its saved value is removed.
 */
#include "spare/store/framework/content/context_trigger_system.h"

#include "engine/base/string_hash.h"
#include "spare/store/framework/saves/save_component_manager.h"

namespace Velmora {

namespace {

ContextTriggerSystemSaveComponent& SavedValues() {
    return SaveComponentManager::Instance().GetSaveComponent<ContextTriggerSystemSaveComponent>();
}

}  // namespace

void ContextTriggerSystemSaveData::Describe(Description& data) {
    data.Add<&ContextTriggerSystemSaveData::contextTriggerValues>();
}

ContextTriggerSystemSaveComponent::ContextTriggerSystemSaveComponent()
    : BaseTemplateSaveComponent(std::string(CONTEXT_TRIGGER_SAVEFILE_NAME),
                                std::to_string(StableStringHash(CONTEXT_TRIGGER_SAVEFILE_NAME))) {}

void ContextTriggerSystemSaveComponent::SetContextTriggerValue(int triggerId, int value) {
    SaveData().contextTriggerValues[triggerId] = value;
    UpdateSaveData();
    SetIsDirty(true);
}

void ContextTriggerSystemSaveComponent::RemoveContextTrigger(int triggerId) {
    // Without an entry the save stays untouched and isn't marked as dirty.
    if (!GetSaveData().contains(triggerId)) return;
    SaveData().contextTriggerValues.erase(triggerId);
    UpdateSaveData();
    SetIsDirty(true);
}

void ContextTriggerSystem::Initialize(const ServiceParameters& parameters) {
    for (const std::any& parameter : parameters) {
        // Parameters of other types are skipped, and if there are several factories the last one
        // is used. It must be set before the loop below, which creates triggers.
        if (const auto* factory = std::any_cast<ContextTriggerFactory>(&parameter))
            contextTriggerFactory = *factory;
    }
    // A copy, so that a trigger which changes the saved values while it is initialized doesn't
    // disturb the loop.
    const OrderedMap<int, int> values = SavedValues().GetSaveData();
    for (const auto& [id, value] : values) FindOrCreate(id)->InitializeValue(value);
}

void ContextTriggerSystem::Dispose() {
    // The saved values stay, so a later Initialize can create the triggers again.
    contextTriggerInstances.clear();
    contextTriggerBindings.clear();
    contextTriggerFactory = nullptr;
}

std::shared_ptr<IContextTrigger> ContextTriggerSystem::FindOrCreate(int triggerId) {
    if (contextTriggerInstances.contains(triggerId)) return contextTriggerInstances.at(triggerId);
    const auto trigger = contextTriggerFactory ? contextTriggerFactory(triggerId) : nullptr;
    // Also thrown when there is a factory but it returns nothing for this id.
    if (!trigger) throw StateError(Format("There is no factory for the context trigger {0}", triggerId));
    return contextTriggerInstances[triggerId] = trigger;
}

void ContextTriggerSystem::AttachToContextTrigger(IContextTriggerListener& listener, int triggerId) {
    // Comes first, because it may throw, and then no binding is left behind for a trigger that
    // doesn't exist.
    const std::shared_ptr<IContextTrigger> trigger = FindOrCreate(triggerId);
    contextTriggerBindings[triggerId].push_back(&listener);
    listener.Attach(*trigger);
}

void ContextTriggerSystem::DetachFromContextTrigger(IContextTriggerListener& listener, int triggerId) {
    auto& listeners = contextTriggerBindings[triggerId];
    // Only one entry is erased, so a listener that attached twice to the same id must detach
    // twice.
    const auto entry = std::ranges::find(listeners, &listener);
    if (entry == listeners.end()) return;
    listeners.erase(entry);
    // This pointer keeps the trigger alive after it is erased from the map below, until it has
    // been disposed of.
    const std::shared_ptr<IContextTrigger> trigger = contextTriggerInstances.at(triggerId);
    listener.Detach(*trigger);
    // The listener may have attached or detached others meanwhile.
    if (!contextTriggerBindings[triggerId].empty() || !contextTriggerInstances.erase(triggerId)) return;
    trigger->Dispose();
    // With two listeners on trigger 7, the first to detach leaves its value alone and the second
    // deletes it. Coming after Dispose, this also removes a value that was saved during it.
    SavedValues().RemoveContextTrigger(triggerId);
}

}  // namespace Velmora
