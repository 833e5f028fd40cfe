#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace Velmora {

// Helpers around scene objects and their places.

SceneObject& CreateEmptyChild(SceneObject& parent, std::string_view name, bool active = true);
void Reset(Transform& transform);               // right at the parent, neither turned nor scaled
void ResetRotationScale(Transform& transform);  // the position stays
// Place and rotation in the world, but the scale within the parent.
void CopyGlobalValues(Transform& transform, const Transform& other);
void CopyLocalValues(Transform& transform, const Transform& other);

void ClearAllChildren(SceneObject& object);
// Adds the root and everything below it to a list, level by level; parents come last if asked for. What the
// list held before is looked into as well.
void GatherChildrenOrdered(SceneObject& root, std::vector<Ref<SceneObject>>& list, bool parentFirst = true);
bool HasGivenParent(const SceneObject& object, const SceneObject& parent);  // at any level above
int CountParents(const SceneObject* object, const SceneObject* stopAt = nullptr);

template <class T>
void ClearComponents(SceneObject& object, bool clearChildren = false) {
    const auto found = clearChildren ? object.GetAllBelow<T>(Include::Inactive) : object.GetAll<T>();
    for (const Ref<T>& component : found) object.GetScene()->GetWorld().Destroy(*component);
}

// Freezes a layout after its first pass: the component is switched off in the next frame.
void DisableNextFrame(Component& layout);

// True about every so many seconds, which are counted in a value that the caller keeps. Real time counts.
bool FrequencyUpdate(float& elapsedTime, float updateFrequency);

// Where an object stood relative to its parent.
struct TransformLocalSnapshot {
    Vector3 position{0, 0, 0};
    Quaternion rotation{0, 0, 0, 0};
    Vector3 scale{0, 0, 0};

    void TakeSnapshot(const Transform& prop);
    void Apply(Transform& prop) const;
};

// Something that can go back to where it stood when it was made.
class ISnapshotableTransform {
public:
    virtual ~ISnapshotableTransform() = default;
    virtual Transform& GetTransform() const = 0;
    virtual const TransformLocalSnapshot& DefaultSnapshot() const = 0;
};

void CopyToClipboard(const std::string& text);

}  // namespace Velmora
