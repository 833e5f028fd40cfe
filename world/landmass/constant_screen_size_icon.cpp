#include "world/landmass/constant_screen_size_icon.h"

#include "engine/rendering/camera.h"
#include "engine/scene/transform.h"

namespace Velmora {

// A picture is read from behind its forward direction, so it looks where the camera looks.
void ConstantScreenSizeIcon::OnLateUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Transform& eye = camera->GetTransform();
    Transform& icon = GetTransform();
    const Vector3 scale(glm::distance(icon.Position(), eye.Position()) / DISTANCE_SIZE_REF);
    if (icon.LocalScale() != scale) icon.SetLocalScale(scale);
    if (icon.Rotation() != eye.Rotation()) icon.SetRotation(eye.Rotation());
}

}  // namespace Velmora
