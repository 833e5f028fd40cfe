#pragma once

#include <memory>

#include "engine/scene/assembly.h"

namespace Velmora {

class World;

// An authored object with everything below it, ready to be copied into the world. It never lives itself: its
// values can be read and its operations called, but it gets no hooks.
class Template {
public:
    explicit Template(std::unique_ptr<SceneObject> root) : root(std::move(root)) {}

    SceneObject& Root() const { return *root; }
    template <class T>
    Ref<T> Get() const {
        return root->Get<T>();
    }

    // The copy wakes inside the call. Without a parent it belongs to the active scene.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const;
    SceneObject& Instantiate(const Vector3& position, const Quaternion& rotation,
                             SceneObject* parent = nullptr) const;

private:
    std::unique_ptr<SceneObject> root;
};

// A copy of any living or resting object, in the world.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
SceneObject& Instantiate(const SceneObject& original, const Vector3& position, const Quaternion& rotation,
                         SceneObject* parent = nullptr);

// Of a component: the copy's component of the same class.
template <class T>
T& Instantiate(const T& original, SceneObject* parent = nullptr) {
    return *Instantiate(original.Object(), parent).template Get<T>();
}

class Assets;
// Templates come from texts (engine/scene/assembly.h), ending in ".template.yaml".
void AddTemplateKind(Assets& assets);
// For texts that begin an object with a template.
TemplateSource TemplatesOf(Assets& assets);

}  // namespace Velmora
