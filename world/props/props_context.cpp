/*
 * Loads a library of props, makes blueprints of its usable items and gives waiting instances their
 * visuals from these. AddInstance queues a prop by its id, and UpdateGroups works the queues off
 * in small portions. Load starts an asynchronous load, ResourceLoadCompleted builds the
 * blueprints, and Unload takes them down. An id that still has no blueprint when UpdateGroups runs
 * is an error.
 */
#include "world/props/props_context.h"

#include "core/log/debug_tools.h"
#include "world/props/segment_limited.h"
#include "world/props/visual_prop_instance.h"
#include "world/rendering/material_instance_orderer.h"

namespace Velmora {

void PropsActiveContext::AddInstance(VisualPropInstance& prop) {
    updatingGroups[prop.GetUniqueId()].emplace_back(&prop);
}

void PropsActiveContext::UpdateGroups() {
    // The map is taken out whole, so groups put back below don't disturb the loop.
    for (auto& [id, waiting] : std::exchange(updatingGroups, {})) {
        const auto blueprint = availableBlueprints.find(id);
        if (blueprint == availableBlueprints.end())
            throw StateError(
                Format("The blueprint data of {0} was not set up although it should have been", id));
        // The limit holds for each id, not for all together. A prop that is gone still uses up one
        // turn.
        for (int left = PENDING_INSTANCES_PER_FRAME; left > 0 && !waiting.empty();
             --left, waiting.pop_front()) {
            if (!waiting.front()) continue;
            waiting.front()->ClearVisual();
            waiting.front()->Assign(*blueprint->second.sceneObject);
        }
        if (!waiting.empty()) updatingGroups[id] = std::move(waiting);
    }
}

void PropsLibraryContext::Load() {
    PropsActiveContext::Load();
    // Set before the load begins, so a load that finishes at once is not missed.
    libraryReference->SetLoadCompleted(this, &PropsLibraryContext::ResourceLoadCompleted);
    libraryReference->LoadAsync();
}

void PropsLibraryContext::ResourceLoadCompleted(const std::shared_ptr<Reference>& reference) {
    // A load that ends after the context left the loading state builds nothing.
    if (state != ContextState::Loading) return;
    state = ContextState::Active;
    if (!reference->IsLoaded() || !propsParent) return;
    library = reference->GetHandle();
    blueprints = &CreateEmptyChild(*propsParent, Name());
    for (const AssetLibraryItem& item : library->Resource()->items) {
        if (!item.enabled || !item.replacement) continue;
        if (const auto limit = item.replacement->Get<ISegmentLimited>(); limit && !limit->CanInstantiate())
            continue;
        // The first of two items with one name is kept.
        const auto [entry, isNew] = availableBlueprints.try_emplace(UniqueId(item.name));
        if (!isNew) {
            DebugTools::LogError("The library {0} has the prop {1} twice", Name(), item.name);
            continue;
        }
        BlueprintData& blueprint = entry->second;
        blueprint.sceneObject = &item.replacement->Instantiate(&*blueprints);
        for (const Ref<MeshRenderer>& renderer :
             MaterialInstanceOrderer::Register(*blueprint.sceneObject, MaterialInstanceSettings::AddAtStart))
            std::ranges::copy(renderer->materials, std::back_inserter(blueprint.materialInstances));
    }
}

void PropsLibraryContext::Unload() {
    PropsActiveContext::Unload();
    if (blueprints) blueprints->Destroy();
    availableBlueprints.clear();
    // Released last, after the blueprints made from it.
    library.reset();
}

}  // namespace Velmora
