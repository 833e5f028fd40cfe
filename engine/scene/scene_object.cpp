/*
 * Keeps the tree of objects: who owns whom, in which order, and who hears of a change. Ownership
 * lies in the list that Siblings finds, either the parent's children or the scene's roots, and
 * moving an object means moving its pointer between such lists. Changes that can show or hide
 * something end in a LifeCycle run, which needs the world of a scene; templates have none and just
 * change their data. The TellOf methods pass changes on to interface rectangles.
 */
#include "engine/scene/scene_object.h"

#include "engine/scene/life_cycle.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

SceneObject::SceneObject(std::string_view name) : name(name), transform(*this) {}
SceneObject::~SceneObject() = default;

// The pointer is kept in the root alone, so moving a subtree into another scene needs no change to
// the objects below.
Scene* SceneObject::GetScene() const {
    const SceneObject* root = this;
    while (root->parent) root = root->parent;
    return root->scene;
}

void SceneObject::SetLayer(int newLayer) {
    if (newLayer < 0 || newLayer >= 32) throw ArgumentError("There is no layer " + std::to_string(newLayer));
    layer = newLayer;
}

// Works from the switches themselves and not from the shown flag, so the answer is already right
// while the hooks of a change are still running.
bool SceneObject::IsActive() const {
    if (IsDestroyed() || !GetScene()) return false;
    for (const SceneObject* object = this; object; object = object->parent) {
        if (!object->active) return false;
    }
    return true;
}

void SceneObject::SetActive(bool newActive) {
    if (active == newActive) return;
    active = newActive;
    Scene* owner = GetScene();
    if (!owner) return;
    LifeCycle run(owner->GetWorld());
    run.Refresh(*this);
    run.ThrowFirstError();
}

// Parent and scene have to fit the list the object is in, so SetParent calls this once before it
// changes them and once after.
std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
    if (parent) return parent->children;
    if (!scene) throw StateError("'" + name + "' is the root of a template and has no siblings");
    return scene->roots;
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPlacement) {
    if (newParent == parent || IsDestroyed()) return;
    // Walking up from the new parent finds this object if the move would close a circle, which
    // would leave the loops over parents without an end.
    for (const SceneObject* above = newParent; above; above = above->parent) {
        if (above == this) throw ArgumentError("'" + name + "' can't be moved below itself");
    }
    if (newParent && newParent->IsDestroyed()) throw StateError("'" + newParent->Path() + "' is destroyed");

    // Read before the move, as these depend on the parents above.
    const Vector3 position = transform.Position();
    const Quaternion rotation = transform.Rotation();
    const Vector3 scale = transform.WorldScale();
    Scene* const owner = GetScene();

    auto& from = Siblings();
    const auto place =
        std::find_if(from.begin(), from.end(), [this](const auto& sibling) { return sibling.get() == this; });
    // Owns the object while it is in neither list.
    std::unique_ptr<SceneObject> self = std::move(*place);
    from.erase(place);
    // Told while the old parent is still set, so the rectangle above the old place hears of the
    // loss; TellOfParent below reaches the new one.
    TellOfChildren();
    parent = newParent;
    scene = newParent ? nullptr : owner;
    Siblings().push_back(std::move(self));

    transform.Touch();
    TellOfParent();
    if (keepWorldPlacement) {
        transform.SetPosition(position);
        transform.SetRotation(rotation);
        // The local scale is the world scale divided by the parent's: 6 below a parent of 2 gives
        // 3. An axis the parent has flattened to 0 can't be divided by and gets 0.
        const Vector3 above = newParent ? newParent->transform.WorldScale() : Vector3(1);
        transform.SetLocalScale({above.x ? scale.x / above.x : 0, above.y ? scale.y / above.y : 0,
                                 above.z ? scale.z / above.z : 0});
    }
    // Moved from a scene into a template, the object has no scene any more, but its hooks of
    // hiding still have to run, in the world it came from.
    Scene* const now = GetScene() ? GetScene() : owner;
    if (!now) return;
    LifeCycle run(now->GetWorld());
    run.Refresh(*this);
    run.ThrowFirstError();
}

SceneObject& SceneObject::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw IndexError("'" + Path() + "' has no child " + std::to_string(index));
    return *children[index];
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
    std::vector<Ref<SceneObject>> copy;
    copy.reserve(children.size());
    for (const auto& child : children) copy.push_back(child.get());
    return copy;
}

int SceneObject::SiblingIndex() const {
    // The root of a template has no list to look in; Siblings would throw.
    if (!parent && !scene) return 0;
    const auto& siblings = Siblings();
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.get() == this; });
    return static_cast<int>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (IsDestroyed()) return;  // it has left the list
    auto& siblings = Siblings();
    const int from = SiblingIndex();
    const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    const auto begin = siblings.begin();
    // Shifts those in between by one place. In A B C D, moving A from 0 to 2 gives B C A D; below,
    // moving D from 3 to 1 gives A D B C.
    if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
    if (from > to) std::rotate(begin + to, begin + from, begin + from + 1);
    if (from != to) TellOfChildren();
}

void SceneObject::SetLastSibling() {
    SetSiblingIndex(static_cast<int>(Siblings().size()) - 1);
}

// Takes one step of the path at a time: "Back/Inner" goes to the child Back, then to its child
// Inner. Empty steps are skipped, so a slash in front changes nothing. Of several children with
// one name the first is taken, and ".." above the root ends in an empty handle.
Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const SceneObject* object = this;
    while (!path.empty() && object) {
        const auto slash = path.find('/');
        const std::string_view step = path.substr(0, slash);
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
        if (step == "." || step.empty()) continue;
        if (step == "..") {
            object = object->parent;
            continue;
        }
        const auto child = std::find_if(object->children.begin(), object->children.end(),
                                        [&](const auto& candidate) { return candidate->name == step; });
        object = child == object->children.end() ? nullptr : child->get();
    }
    return const_cast<SceneObject*>(object);
}

int SceneObject::CountBelow() const {
    int count = 1;
    for (const auto& child : children) count += child->CountBelow();
    return count;
}

std::string SceneObject::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

void SceneObject::TellOfMove() {
    if (rect)
        rect->OnMoved();
    else
        TellOfChildren();
}

void SceneObject::TellOfParent() {
    if (rect) rect->OnParentChanged();
    TellOfChildren();
}

void SceneObject::TellOfChildren() const {
    for (const SceneObject* above = parent; above; above = above->parent) {
        // Stops at the nearest rectangle above; those further up aren't told from here.
        if (above->rect) return above->rect->OnChildrenChanged();
    }
}

// Object and type are set before any hook can run. On an object that isn't shown the component
// waits for Show to wake it. Errors of its hooks are logged and not thrown, so the caller gets the
// component in any case.
Component& SceneObject::Add(const ComponentType& type) {
    std::unique_ptr<Component> made = type.Make();
    Component& component = *made;
    component.object = this;
    component.type = &type;
    components.push_back(std::move(made));
    // A hook of destruction may add to its dying object; what it adds is born destroyed.
    if (IsDestroyed()) component.MarkDestroyed();
    // The first rectangle becomes the object's own. The comparison is by exact class, which makes
    // the cast below valid.
    if (!rect && &type == &ComponentTypeOf<UiRect>()) {
        rect = static_cast<UiRect*>(&component);
        rect->OnParentChanged();
    }
    if (shown) {
        LifeCycle run(GetScene()->GetWorld());
        run.Wake(component);
        run.LogFirstError();
    }
    return component;
}

void SceneObject::Destroy() {
    if (IsDestroyed()) return;
    Scene* owner = GetScene();
    if (!owner) throw StateError("'" + Path() + "' is part of a template and can't be destroyed alone");
    owner->GetWorld().Destroy(*this);
}

}  // namespace Velmora
