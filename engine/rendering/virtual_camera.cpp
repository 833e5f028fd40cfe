#include "engine/rendering/virtual_camera.h"

#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void VirtualCamera::OnLateUpdate() {
    if (const Ref<Camera> camera = Object().Get<Camera>()) camera->settings.fieldOfView = fieldOfView;
    if (!follow) return;
    const Transform& rig = follow->GetTransform();
    GetTransform().SetPosition(rig.Position() + rig.Rotation() * followOffset);
    GetTransform().SetRotation(rig.Rotation());
}

void VirtualCamera::Describe(Description& camera) {
    camera.Add("follow", &VirtualCamera::follow);
    camera.Add("followOffset", &VirtualCamera::followOffset);
    camera.Add("fieldOfView", &VirtualCamera::fieldOfView);
}

}  // namespace Velmora
