#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component_type.h"
#include "engine/scene/transform.h"

namespace Velmora {

class Scene;
class UiRect;
class World;

// Whether a look-up also sees what is switched off.
enum class Include { ActiveOnly, Inactive };

// A named thing in a scene: a place, components, and children. Its parent owns it, or its scene, or, for a
// template that never lives, whoever loaded it.
//
// Look-ups take a component class or an interface. They answer a handle: test it, or use it and let the
// error tell that something is missing.
class SceneObject final : public Tracked {
public:
    explicit SceneObject(std::string_view name);
    ~SceneObject() override;

    const std::string& Name() const { return name; }
    void SetName(std::string_view newName) { name = newName; }
    int Layer() const { return layer; }
    void SetLayer(int newLayer);
    Transform& GetTransform() { return transform; }
    const Transform& GetTransform() const { return transform; }
    UiRect* GetRect() const { return rect; }  // nullptr for what isn't part of the interface
    Scene* GetScene() const;                  // nullptr for a template

    // Its own switch, and whether it and everything above it is switched on. Switching runs the hooks of the
    // whole subtree inside the call and then throws the first error that one of them raised.
    bool IsActiveSelf() const { return active; }
    bool IsActive() const;
    void SetActive(bool active);
    int TimesHidden() const { return timesHidden; }  // tells whether it was hidden since a remembered moment

    SceneObject* Parent() const { return parent; }
    // Keeps the place in the world, or else the place relative to the parent. Without a parent the object
    // becomes a root of its scene.
    void SetParent(SceneObject* newParent, bool keepWorldPlacement = true);
    int ChildCount() const { return static_cast<int>(children.size()); }
    SceneObject& Child(int index) const;
    std::vector<Ref<SceneObject>> Children() const;  // a copy: safe to walk while children come and go
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling();

    // "Child/Grandchild", ".." for the parent, "." for itself. Empty when there is nothing.
    Ref<SceneObject> Find(std::string_view path) const;
    std::string Path() const;  // from its root, for messages

    template <class T>
    T& Add() {
        return static_cast<T&>(Add(ComponentTypeOf<T>()));
    }
    Component& Add(const ComponentType& type);
    template <class T>
    T& GetOrAdd() {
        const Ref<T> found = Get<T>();
        return found ? *found : Add<T>();
    }

    template <class T>
    Ref<T> Get() const {
        for (const auto& component : components) {
            if (T* match = Match<T>(*component)) return match;
        }
        return nullptr;
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> found;
        Collect(found);
        return found;
    }
    // The nearest one on this object or above it.
    template <class T>
    Ref<T> GetAbove() const {
        for (const SceneObject* object = this; object; object = object->parent) {
            if (const Ref<T> found = object->Get<T>()) return found;
        }
        return nullptr;
    }
    // On this object, then below it, depth first.
    template <class T>
    Ref<T> GetBelow(Include include = Include::ActiveOnly) const {
        if (include == Include::ActiveOnly && !active) return nullptr;
        if (const Ref<T> found = Get<T>()) return found;
        for (const auto& child : children) {
            if (const Ref<T> found = child->GetBelow<T>(include)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<Ref<T>> GetAllBelow(Include include = Include::ActiveOnly) const {
        std::vector<Ref<T>> found;
        CollectBelow(found, include);
        return found;
    }
    std::vector<Ref<Component>> Components() const { return GetAll<Component>(); }
    int CountBelow() const;  // this object and all below it

    // Runs the hooks of destruction now; the memory goes at the end of the frame.
    void Destroy();

private:
    friend class Component;
    friend class LifeCycle;
    friend class World;
    friend class Scene;
    friend class Assembly;
    friend class Transform;

    template <class T>
    static T* Match(Component& component) {
        if (component.IsDestroyed()) return nullptr;
        if constexpr (std::is_base_of_v<Component, T>) {
            if (&component.ClassType().GetType() == &TypeOf<T>()) return static_cast<T*>(&component);
        }
        return dynamic_cast<T*>(&component);
    }
    template <class T>
    void Collect(std::vector<Ref<T>>& found) const {
        for (const auto& component : components) {
            if (T* match = Match<T>(*component)) found.push_back(match);
        }
    }
    template <class T>
    void CollectBelow(std::vector<Ref<T>>& found, Include include) const {
        if (include == Include::ActiveOnly && !active) return;
        Collect(found);
        for (const auto& child : children) child->CollectBelow(found, include);
    }
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    // Interface rectangles are notified of every change of place and order, so that nothing has to look for it.
    void TellOfMove();
    void TellOfParent();
    void TellOfChildren() const;

    std::string name;
    int layer = 0;
    bool active = true;
    bool shown = false;  // its components have been notified that it is active
    int timesHidden = 0;
    SceneObject* parent = nullptr;
    Scene* scene = nullptr;  // of a root; children ask their root
    Transform transform;
    UiRect* rect = nullptr;
    std::vector<std::unique_ptr<Component>> components;
    std::vector<std::unique_ptr<SceneObject>> children;
};

}  // namespace Velmora
