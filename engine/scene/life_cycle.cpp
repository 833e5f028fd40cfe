/*
 * Brings components in step with the state of their objects. A change of switch, parent or scene
 * enters through Refresh, which compares what should be with what was last announced and calls
 * Show or Hide on a difference. These walk down the subtree, and each component there is put on
 * the world's update lists or taken off. Hooks go through Run, which keeps the first exception in
 * this object, so a caller has to ask for it after the walk.
 */
#include "engine/scene/life_cycle.h"

#include "engine/base/guard.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

std::string PlaceOf(const Component& component, const char* hook) {
    return std::string(component.ClassType().Name()) + "::" + hook + " on " + component.Object().Path();
}

}  // namespace

// A child can be shown when its parent is, a root when it has a scene, so a parent's flag has to
// be set before its children are refreshed. Without a difference nothing happens, and repeated
// calls run no hook twice.
void LifeCycle::Refresh(SceneObject& object) {
    const bool reachable = object.parent ? object.parent->shown : object.scene != nullptr;
    const bool shown = object.active && reachable && !object.IsDestroyed();
    if (shown && !object.shown) Show(object);
    if (!shown && object.shown) Hide(object);
}

void LifeCycle::Refresh(Component& component) {
    const bool works =
        component.created && component.enabled && component.object->shown && !component.IsDestroyed();
    if (works == component.working) return;
    // Set before the hook runs: a hook that switches this component again is then compared with
    // the new state.
    component.working = works;
    if (works) {
        if (component.started) {
            if (component.type->updates) world.updates.Add(component);
            if (component.type->updatesLate) world.lateUpdates.Add(component);
        } else if (!component.queuedForStart) {
            // The flag keeps a component from being queued twice when it is switched off and on
            // again before its start.
            component.queuedForStart = true;
            world.waitingForStart.push_back(&component);
        }
        Run(component, &Component::OnEnabled, "OnEnabled");
    } else {
        if (component.type->updates) world.updates.Remove(component);
        if (component.type->updatesLate) world.lateUpdates.Remove(component);
        Run(component, &Component::OnDisabled, "OnDisabled");
    }
}

// Hooks may switch, add and destroy whatever they like, this object included: the lists are walked as copies
// and each step looks at the state of the moment.

void LifeCycle::Show(SceneObject& object) {
    object.shown = true;
    for (const Ref<Component>& component : object.Components()) {
        // A hook may have hidden the object meanwhile; the remaining components are then left for
        // the next time it is shown.
        if (component && object.shown) Wake(*component);
    }
    for (const Ref<SceneObject>& child : object.Children()) {
        // The copy may still hold a child that a hook has moved to another parent, where it is no
        // longer this walk's concern.
        if (child && child->parent == &object) Refresh(*child);
    }
}

void LifeCycle::Wake(Component& component) {
    if (!component.created) {
        component.created = true;
        Run(component, &Component::BeforeCreated, "BeforeCreated");
        // BeforeCreated may have destroyed the component. RunDestroyed has then cleared the flag,
        // and OnCreated is left out.
        if (component.created) Run(component, &Component::OnCreated, "OnCreated");
        if (!component.IsDestroyed()) Run(component, &Component::AfterCreated, "AfterCreated");
    }
    Refresh(component);
}

void LifeCycle::Hide(SceneObject& object) {
    object.shown = false;
    ++object.timesHidden;
    for (const Ref<Component>& component : object.Components()) {
        if (component) Refresh(*component);
    }
    for (const Ref<SceneObject>& child : object.Children()) {
        if (child && child->parent == &object) Refresh(*child);
    }
}

void LifeCycle::Destroy(SceneObject& object) {
    if (object.IsDestroyed()) return;
    // Out of its parent's list first: from here on nobody finds it any more.
    auto& siblings = object.Siblings();
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& s) { return s.get() == &object; });
    // The world takes over ownership, which keeps the object alive while its hooks run below.
    world.destroyedObjects.push_back(std::move(*place));
    siblings.erase(place);
    object.TellOfChildren();

    // Three passes over the subtree: all of it is marked before the first hook runs, then it stops
    // working, and then the hooks of destruction run, parents before children.
    MarkDestroyed(object);
    StopWorking(object);
    RunDestroyed(object);
}

void LifeCycle::Destroy(Component& component) {
    if (component.IsDestroyed()) return;
    if (&component == component.object->rect)
        throw ArgumentError("The rectangle of '" + component.object->Path() + "' only goes with its object");
    component.Tracked::MarkDestroyed();
    // Being marked, it can't work any more: this takes it off the update lists and runs OnDisabled
    // ahead of OnDestroyed.
    Refresh(component);
    RunDestroyed(component);
    auto& components = component.object->components;
    // Looked up after the hooks, since they may have changed the list and moved its place.
    const auto place = std::find_if(components.begin(), components.end(),
                                    [&](const auto& c) { return c.get() == &component; });
    world.destroyedComponents.push_back(std::move(*place));
    components.erase(place);
}

void LifeCycle::MarkDestroyed(SceneObject& object) {
    object.Tracked::MarkDestroyed();
    for (const auto& component : object.components) component->Tracked::MarkDestroyed();
    for (const auto& child : object.children) MarkDestroyed(*child);
}

// By index from here on: a dying object's lists can only grow.

void LifeCycle::StopWorking(SceneObject& object) {
    object.shown = false;
    for (std::size_t i = 0; i < object.components.size(); ++i) Refresh(*object.components[i]);
    for (std::size_t i = 0; i < object.children.size(); ++i) StopWorking(*object.children[i]);
}

void LifeCycle::RunDestroyed(SceneObject& object) {
    for (std::size_t i = 0; i < object.components.size(); ++i) RunDestroyed(*object.components[i]);
    world.destroyed(object);
    for (std::size_t i = 0; i < object.children.size(); ++i) RunDestroyed(*object.children[i]);
}

// A component that was never woken gets neither hook, but the world is still told of its end.
void LifeCycle::RunDestroyed(Component& component) {
    // Noted first: the hook may destroy what this is a part of.
    if (std::exchange(component.created, false)) {
        Run(component, &Component::OnDestroyed, "OnDestroyed");
        Run(component, &Component::AfterDestroyed, "AfterDestroyed");
    }
    world.destroyed(component);
}

void LifeCycle::Run(Component& component, Hook hook, const char* name) {
    try {
        (component.*hook)();
    } catch (...) {
        if (firstError) {
            ReportCaughtError(PlaceOf(component, name));
        } else {
            firstError = std::current_exception();
            firstErrorPlace = PlaceOf(component, name);
        }
    }
}

void LifeCycle::LogFirstError() const {
    if (firstError) Guard(firstErrorPlace, [&] { std::rethrow_exception(firstError); });
}

}  // namespace Velmora
