#pragma once

#include "assets/resources/resource_messages.h"

namespace Velmora {

// A template that is used through one component on its root.
template <class T>
class ComponentResourceReference : public SceneObjectResourceReference {
public:
    using SceneObjectResourceReference::SceneObjectResourceReference;

    // Throws when the template has no such component.
    T& InstantiateComponent(SceneObject* parent = nullptr) {
        SceneObject& copy = Instantiate(parent);
        if (const Ref<T> component = copy.Get<T>()) return *component;
        copy.Destroy();
        throw CastError("'" + Loader().Location() + "' has no " + std::string(TypeName<T>()));
    }
};

// Asked for with RequestCallbackOn, like the other kinds.
template <class T>
class ComponentResourcesHaveChanged : public ResourcesHaveChanged<ComponentResourceReference<T>> {};

}  // namespace Velmora
