#pragma once

#include "engine/maths/color.h"
#include "engine/maths/shapes.h"
#include "engine/scene/scene_object.h"

// What the framework's screens need beyond the engine. Sizes are UiRect's own, opacity is Graphic's, and casts,
// ground points and billboards are in core/space/camera_utilities.h.
namespace Velmora {

class Camera;
class Graphic;
class SpriteRenderer;

namespace FrameworkTransformExtensions {
inline void ResetPosition(Transform& transform) {
    transform.SetPosition({0, 0, 0});
}
inline void ResetLocalPosition(Transform& transform) {
    transform.SetLocalPosition({0, 0, 0});
}
inline void ResetRotation(Transform& transform) {
    transform.SetRotation(NoRotation);
}
inline void ResetLocalRotation(Transform& transform) {
    transform.SetLocalRotation(NoRotation);
}
inline void ResetScale(Transform& transform) {
    transform.SetLocalScale({1, 1, 1});
}
// Among the direct children.
Ref<SceneObject> FindChildByName(const SceneObject& parent, std::string_view name);
std::vector<Ref<SceneObject>> FindChildrenByName(const SceneObject& parent, std::string_view name);
}  // namespace FrameworkTransformExtensions

namespace FrameworkSceneObjectExtensions {
void SetLayerRecursively(SceneObject& object, int layer);
}

namespace GraphicExtensions {
Color LerpAlpha(const Graphic& graphic, float from, float to, float interpolation);  // changes nothing
}

namespace SpriteRendererExtensions {
void SetAlpha(SpriteRenderer& renderer, float updatedAlpha);
}

namespace MathUtils {
float ConvertAngleBetweenMinus180And180(float angle);  // by one turn at most
}

namespace BoundsExtensions {
Rect ToScreenSpace(const Bounds& bounds, const Camera& camera);
}

namespace Vector3Extensions {
Vector3 YawPitchFromForward(const Vector3& vector);  // as angles: pitch (negative upwards), yaw, 0
}

namespace ScreenMetrics {
Vector2 ScreenCenter();
float PixelDensity();
float ScreenWidthInch();
float ScreenHeightInch();
bool IsTablet();  // also when the density is unknown
inline bool IsPhone() {
    return !IsTablet();
}
}  // namespace ScreenMetrics

// Outlines what the camera on its object sees, with the engine's lines for developers.
class CameraFrustumGuide : public Component {
public:
    void OnLateUpdate() override;
};

}  // namespace Velmora
