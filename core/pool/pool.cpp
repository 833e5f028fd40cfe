/*
 * Does the scene work for pools of components, so that the template in pool.h only has to call it.
 */
#include "core/pool/pool.h"

#include "engine/app/application.h"
#include "engine/assets/template.h"
#include "engine/scene/world.h"

namespace Velmora {

SceneObject& Detail::MakePoolContainer(const SceneObject& original) {
    SceneObject& container = Application::Current().GetWorld().Create(original.Name() + "Pool");
    container.GetTransform().SetPosition({-9999, 0, 0});
    return container;
}

SceneObject& Detail::ClonePooledObject(const SceneObject& original, SceneObject& container) {
    SceneObject& object = Instantiate(original, &container);
    object.GetTransform().SetLocalPosition({0, 0, 0});
    return object;
}

void Detail::ResetPooledObject(SceneObject& object) {
    Transform& transform = object.GetTransform();
    // Position and rotation are set in the world, which cancels the container's -9999, but the
    // scale is relative to the parent: under a parent scaled by 2 the object is twice as large.
    transform.SetPosition({0, 0, 0});
    transform.SetRotation(NoRotation);
    transform.SetLocalScale({1, 1, 1});
}

void Detail::ParkPooledObject(SceneObject& object, SceneObject& container) {
    // The parent comes first, because the local position is measured from it.
    object.SetParent(&container);
    object.GetTransform().SetLocalPosition({0, 0, 0});
}

}  // namespace Velmora
