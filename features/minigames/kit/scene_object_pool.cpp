/*
 * Lends out copies of a template and reuses them. The list is split at inUsed: copies before it
 * are lent, those from it on are free, and Acquire, Recycle and Reset move that border.
 */
#include "features/minigames/kit/scene_object_pool.h"

#include "core/log/debug_tools.h"
#include "engine/assets/template.h"

namespace Velmora {

void SceneObjectPool::CreateInstances(int count) {
    for (int i = 0; i < count; ++i) {
        SceneObject& instance = original->Instantiate(&*parent);
        instance.SetActive(false);
        instances.push_back(&instance);
    }
}

SceneObject& SceneObjectPool::Acquire() {
    // Grows by one when no copy is free, so calling CreateInstances beforehand is optional.
    if (inUsed == instances.size()) CreateInstances(1);
    return *instances[inUsed++];
}

void SceneObjectPool::Recycle(SceneObject& element) {
    // The search ends at the border, so an element that was already returned is logged and not
    // freed twice.
    const auto end = instances.begin() + static_cast<std::ptrdiff_t>(inUsed);
    const auto found = std::find(instances.begin(), end, Ref<SceneObject>(&element));
    if (found == end)
        return DebugTools::LogError("Could not find the element {0} in the instances list", element.Name());
    // Swapping with the last lent copy keeps the lent ones together: of A, B, C, recycling A
    // leaves C, B, A with inUsed at 2.
    std::iter_swap(found, end - 1);
    --inUsed;
    element.SetActive(false);
}

void SceneObjectPool::Reset() {
    inUsed = 0;
    for (const Ref<SceneObject>& instance : instances) instance->SetActive(false);
}

}  // namespace Velmora
