/*
 * Small helpers that build, walk, measure and clear the tree of scene objects and copy or store
 * their transforms. Most do their work at once and keep nothing. DisableNextFrame leaves a routine
 * behind, and FrequencyUpdate keeps its count with the caller and reads the running application's
 * clock.
 */
#include "core/scene/transform_extensions.h"

#include "engine/app/application.h"
#include "engine/device/device.h"
#include "engine/rendering/display.h"
#include "engine/routine/routine.h"
#include "engine/scene/world.h"

namespace Velmora {

SceneObject& CreateEmptyChild(SceneObject& parent, std::string_view name, bool active) {
    // The parent must belong to a scene, as the child is made in that scene's world.
    SceneObject& child = parent.GetScene()->GetWorld().Create(name, &parent);
    child.SetActive(active);
    return child;
}

void Reset(Transform& transform) {
    transform.SetLocalPosition({0, 0, 0});
    ResetRotationScale(transform);
}

void ResetRotationScale(Transform& transform) {
    transform.SetLocalRotation(NoRotation);
    transform.SetLocalScale({1, 1, 1});
}

void CopyGlobalValues(Transform& transform, const Transform& other) {
    transform.SetPosition(other.Position());
    transform.SetRotation(other.Rotation());
    // The scale is copied as it is, so both have the same size only if their parents are scaled
    // alike.
    transform.SetLocalScale(other.LocalScale());
}

void CopyLocalValues(Transform& transform, const Transform& other) {
    transform.SetLocalPosition(other.LocalPosition());
    transform.SetLocalRotation(other.LocalRotation());
    transform.SetLocalScale(other.LocalScale());
}

// The loop asks for child 0 until none is left, so it relies on Destroy taking a child off its
// parent at once.
void ClearAllChildren(SceneObject& object) {
    while (object.ChildCount() > 0) object.Child(0).Destroy();
}

void GatherChildrenOrdered(SceneObject& root, std::vector<Ref<SceneObject>>& list, bool parentFirst) {
    list.push_back(&root);
    // The list grows during the walk, so it goes by index and asks for the size each time;
    // push_back could invalidate an iterator. Root adds A and B, then A adds C: Root, A, B, C.
    for (std::size_t i = 0; i < list.size(); ++i) {
        for (const Ref<SceneObject>& child : list[i]->Children()) list.push_back(child);
    }
    // Turns round the whole list, including what it held before the call.
    if (!parentFirst) std::reverse(list.begin(), list.end());
}

bool HasGivenParent(const SceneObject& object, const SceneObject& parent) {
    // Begins at the parent, so an object doesn't count as its own parent.
    const SceneObject* above = object.Parent();
    while (above && above != &parent) above = above->Parent();
    return above != nullptr;
}

int CountParents(const SceneObject* object, const SceneObject* stopAt) {
    int count = 0;
    // For C below A below Root this gives 2, and 0 with stopAt A. If stopAt isn't above the
    // object, the count goes up to the top; a null object gives 0.
    for (; object && object->Parent() && object->Parent() != stopAt; object = object->Parent()) ++count;
    return count;
}

namespace {

// Holds a Ref rather than a plain reference, because the component may be gone by the next frame.
Routine DisableLayoutGroupNextFrame(Ref<Component> layout) {
    co_await NextFrame();
    if (layout) layout->SetEnabled(false);
}

}  // namespace

void DisableNextFrame(Component& layout) {
    StartRoutine(layout, DisableLayoutGroupNextFrame(&layout));
}

bool FrequencyUpdate(float& elapsedTime, float updateFrequency) {
    // Checks before it adds, so the frame that answers true isn't counted, and what went beyond
    // the limit is dropped. With a limit of 1 and frames of 0.4 it is true at every fourth call.
    if (elapsedTime > updateFrequency) {
        elapsedTime = 0;
        return true;
    }
    elapsedTime += static_cast<float>(Application::Current().GetClock().UnscaledDeltaTime());
    return false;
}

void TransformLocalSnapshot::TakeSnapshot(const Transform& prop) {
    position = prop.LocalPosition();
    rotation = prop.LocalRotation();
    scale = prop.LocalScale();
}

// Needs a TakeSnapshot before it: a fresh snapshot holds the scale 0, which would shrink the
// object to nothing.
void TransformLocalSnapshot::Apply(Transform& prop) const {
    prop.SetLocalPosition(position);
    prop.SetLocalRotation(rotation);
    prop.SetLocalScale(scale);
}

void CopyToClipboard(const std::string& text) {
    // The text goes to both the device's field and the window's clipboard, so that the two agree.
    Application::Current().Get<Device>().clipboard = text;
    Application::Current().Get<Display>().GetWindow().SetClipboard(text);
}

}  // namespace Velmora
