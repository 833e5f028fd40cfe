/*
 * Sets the camera's field of view and place in the late update, either from the rig it follows or
 * from where it already stands, and lays the impulses' push on top.
 */
#include "engine/rendering/virtual_camera.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/impulse_source.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void VirtualCamera::OnLateUpdate() {
    if (const Ref<Camera> camera = Object().Get<Camera>()) camera->settings.fieldOfView = fieldOfView;
    // The push of the last update comes off first. Without a rig the camera would otherwise take
    // its shaken place for its real one and drift.
    Vector3 place = GetTransform().Position() - push;
    if (follow) {
        const Transform& rig = follow->GetTransform();
        place = rig.Position() + rig.Rotation() * followOffset;
        GetTransform().SetRotation(rig.Rotation());
    }
    push = Application::Current().Get<Impulses>().PushAt(place);
    if (place + push != GetTransform().Position()) GetTransform().SetPosition(place + push);
}

void VirtualCamera::Describe(Description& camera) {
    using Self = VirtualCamera;
    camera.AddOptional<&Self::follow>();
    camera.Add<&Self::followOffset, &Self::fieldOfView>();
}

}  // namespace Velmora
