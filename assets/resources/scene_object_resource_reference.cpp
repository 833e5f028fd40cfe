/*
 * Copies a loaded template into the world and puts a ResourceReferenceInstance on each copy, which
 * counts it on the reference. Every Instantiate overload ends in MarkObject, so each copy carries
 * this mark. LoadedTemplate throws before anything is copied if the template isn't loaded.
 */
#include "assets/resources/scene_object_resource_reference.h"

#include "engine/base/error.h"

namespace Velmora {

const Template& SceneObjectResourceReference::LoadedTemplate() const {
    const auto loaded = TypedResource();
    if (!loaded) throw StateError("'" + Loader().Location() + "' can't be copied: it isn't loaded");
    return *loaded;
}

SceneObject& SceneObjectResourceReference::MarkObject(SceneObject& copy) {
    copy.Add<ResourceReferenceInstance>().Init(shared_from_this());
    return copy;
}

SceneObject& SceneObjectResourceReference::Instantiate(SceneObject* parent) {
    return MarkObject(LoadedTemplate().Instantiate(parent));
}

SceneObject& SceneObjectResourceReference::Instantiate(SceneObject* parent, bool keepWorldPosition) {
    if (!keepWorldPosition) return Instantiate(parent);
    const Transform& place = LoadedTemplate().Root().GetTransform();
    return Instantiate(place.LocalPosition(), place.LocalRotation(), parent);
}

SceneObject& SceneObjectResourceReference::Instantiate(const Vector3& position, const Quaternion& rotation,
                                                       SceneObject* parent) {
    return MarkObject(LoadedTemplate().Instantiate(position, rotation, parent));
}

void ResourceReferenceInstance::Init(std::shared_ptr<ResourceReference> of) {
    reference = std::move(of);
    // Init runs after the component was added, so the first activation may have passed with no
    // reference to count. That is made up for here; on a copy that is still inactive, OnCreated
    // counts later.
    if (WasCreated()) Count();
}

void ResourceReferenceInstance::Count() {
    if (!reference || isCounted) return;
    isCounted = true;
    reference->IncrementInstanceCount();
}

void ResourceReferenceInstance::OnDestroyed() {
    // A copy that never was activated was never counted, so it must not lower the count.
    if (std::exchange(isCounted, false)) reference->DecrementInstanceCount();
}

}  // namespace Velmora
