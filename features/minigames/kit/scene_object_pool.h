#pragma once

#include <memory>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Velmora {

class Template;

// Copies of a template that stay below one parent, hidden while they are free. Unlike a Pool it hands them out in
// order, and takes all of them back at once.
class SceneObjectPool {
public:
    SceneObjectPool() = default;
    SceneObjectPool(std::shared_ptr<Template> original, SceneObject& parent)
        : original(std::move(original)), parent(&parent) {}

    void CreateInstances(int count);
    SceneObject& Acquire();  // still hidden
    void Recycle(SceneObject& element);
    void Reset();

private:
    std::shared_ptr<Template> original;
    Ref<SceneObject> parent;
    std::vector<Ref<SceneObject>> instances;  // those in use come first
    std::size_t inUsed = 0;
};

template <class T>
class ComponentPool : public SceneObjectPool {
public:
    using SceneObjectPool::SceneObjectPool;

    T& Acquire() { return *SceneObjectPool::Acquire().template Get<T>(); }
    void Recycle(T& element) { SceneObjectPool::Recycle(element.Object()); }
};

}  // namespace Velmora
