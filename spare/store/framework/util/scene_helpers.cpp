/*
 * Helpers for scene objects, angles, screen measures and camera views. They hold no state: the
 * screen's size and density are read from the running application at each call, so its Display and
 * Device must be there. Corner numbers the eight corners of a box by three bits, and both the
 * projection of bounds to the screen and the outline of a camera's view are built on it.
 */
#include "spare/store/framework/util/scene_helpers.h"

#include "core/util/lists.h"
#include "engine/device/device.h"
#include "engine/effects/sprite_renderer.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/debug_lines.h"
#include "engine/rendering/display.h"
#include "engine/ui/graphic.h"

namespace Velmora {

namespace {

constexpr int CornerCount = 8;

// Of the cube from 0 to 1; each bit of the number is an axis.
Vector3 Corner(int number) {
    // Bits 0, 1 and 2 are x, y and z: 5 is binary 101 and gives (1, 0, 1).
    return Vector3(number & 1, number >> 1 & 1, number >> 2);
}

Vector2 ScreenSize() {
    return Application::Current().Get<Display>().Size();
}

float ToInches(float pixels) {
    const float density = ScreenMetrics::PixelDensity();
    // An unknown density, 0 or less, gives an endless size, which avoids the division and makes
    // IsTablet true.
    return density > 0 ? pixels / density : std::numeric_limits<float>::infinity();
}

}  // namespace

Ref<SceneObject> FrameworkTransformExtensions::FindChildByName(const SceneObject& parent,
                                                               std::string_view name) {
    return First(FindChildrenByName(parent, name));
}

std::vector<Ref<SceneObject>> FrameworkTransformExtensions::FindChildrenByName(const SceneObject& parent,
                                                                               std::string_view name) {
    std::vector<Ref<SceneObject>> children = parent.Children();
    std::erase_if(children, [&](const Ref<SceneObject>& child) { return child->Name() != name; });
    return children;
}

void FrameworkSceneObjectExtensions::SetLayerRecursively(SceneObject& object, int layer) {
    object.SetLayer(layer);
    for (const Ref<SceneObject>& child : object.Children()) SetLayerRecursively(*child, layer);
}

Color GraphicExtensions::LerpAlpha(const Graphic& graphic, float from, float to, float interpolation) {
    // std::lerp goes on beyond its ends, so the clamp keeps the alpha between from and to.
    return graphic.GetColor().WithAlpha(std::lerp(from, to, std::clamp(interpolation, 0.0f, 1.0f)));
}

void SpriteRendererExtensions::SetAlpha(SpriteRenderer& renderer, float updatedAlpha) {
    renderer.color.a = updatedAlpha;
}

// Results lie above -180 and up to 180 for angles above -540 and up to 540: 270 becomes -90, and
// -180 becomes 180.
float MathUtils::ConvertAngleBetweenMinus180And180(float angle) {
    if (angle <= -180) return angle + 360;
    return angle > 180 ? angle - 360 : angle;
}

Rect BoundsExtensions::ToScreenSpace(const Bounds& bounds, const Camera& camera) {
    // Each starts at the far opposite end, so that the first corner replaces both.
    Vector2 low(std::numeric_limits<float>::max()), high = -low;
    for (int number = 0; number < CornerCount; ++number) {
        const Vector2 point(camera.WorldToScreen(bounds.Min() + bounds.Size() * Corner(number)));
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    return {low, high - low};
}

Vector3 Vector3Extensions::YawPitchFromForward(const Vector3& vector) {
    const float flat = std::hypot(vector.x, vector.z);
    if (flat == 0) return {0, 0, 0};
    // Forward along z is yaw 0 and along x yaw 90; (0, 1, 1) gives pitch -45.
    return glm::degrees(Vector3(-std::atan2(vector.y, flat), std::atan2(vector.x, vector.z), 0));
}

Vector2 ScreenMetrics::ScreenCenter() {
    return ScreenSize() / 2.0f;
}

float ScreenMetrics::PixelDensity() {
    return Application::Current().Get<Device>().screenDpi;
}

float ScreenMetrics::ScreenWidthInch() {
    return ToInches(ScreenSize().x);
}

float ScreenMetrics::ScreenHeightInch() {
    return ToInches(ScreenSize().y);
}

bool ScreenMetrics::IsTablet() {
    return ScreenWidthInch() >= 6.5f;
}

void CameraFrustumGuide::OnLateUpdate() {
#if VELMORA_DEVELOPER
    const CameraView view = Object().Get<Camera>()->View();
    const auto place = [&](int number) {
        const Vector3 corner = Corner(number);
        return view.ViewportToWorld({corner.x, corner.y, std::lerp(view.nearPlane, view.farPlane, corner.z)});
    };
    for (int from = 0; from < CornerCount; ++from) {
        for (const int axis : {1, 2, 4}) {
            // Only from a corner whose bit is still 0, so that each of the 12 edges is drawn once:
            // from 0 to 1, 2 and 4, from 7 none.
            if (!(from & axis))
                Application::Current().Get<DebugLines>().Draw(place(from), place(from | axis), White);
        }
    }
#endif
}

}  // namespace Velmora
