#pragma once

#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "engine/scene/update_order.h"

namespace Velmora {

class ComponentType;
class Description;
class SceneObject;
class Transform;
struct Collision;

// A behaviour of a scene object. Override the hooks you need; the ones you don't cost nothing.
//
//   Loaded      all authored values are set, in the whole clone or scene, before anything of it lives
//   Created     once, inside the call that first makes the object active, even while the component is
//               disabled; an object that is never shown never gets it
//   Enabled     each time the component begins to work: it is enabled and its object is active
//   Start       once, before the first update, in the frame after the first Enabled
//   Update      every frame while it works; LateUpdate after all updates, routines and animations
//   Disabled    each time it stops working
//   Destroyed   inside the call that destroys it, if it was ever created
//
// An error in a hook is logged with the component's name, and the game goes on.
//
// Static member functions that a class may have:
//   static void Describe(Description&)          its authored fields and operations callable by name
//   static constexpr UpdateOrder Order = ...    its place among the updates
class Component : public Tracked {
public:
    Component();
    ~Component() override;

    SceneObject& Object() const { return *object; }
    Transform& GetTransform() const;
    const ComponentType& ClassType() const { return *type; }
    const std::string& Name() const;  // of the scene object

    // The component's own switch, and whether it works now.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    bool WasCreated() const { return created; }

    virtual void OnLoaded() {}
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    // A moving detector has met, or left, a collider.
    virtual void OnTriggerEnter(const Collision& collision) {}
    virtual void OnTriggerLeave(const Collision& collision) {}

    // Notices to every created component. Application::HasFocus and IsPaused are already new.
    virtual void OnFocusChanged(bool hasFocus) {}
    virtual void OnPauseChanged(bool isPaused) {}
    virtual void OnQuit() {}

    // For base classes whose work mustn't depend on a subclass calling them. The engine runs these around the
    // hooks above, whatever those throw. A base that overrides one calls its own base's.
    virtual void BeforeCreated() {}
    virtual void AfterCreated() {}
    virtual void BeforeUpdate() {}
    virtual void AfterDestroyed() {}

private:
    friend class SceneObject;
    friend class World;
    friend class LifeCycle;
    friend class Assembly;

    SceneObject* object = nullptr;
    const ComponentType* type = nullptr;
    bool enabled = true;
    bool created = false;
    bool working = false;
    bool started = false;
    bool queuedForStart = false;
};

}  // namespace Velmora
