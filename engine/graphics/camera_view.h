#pragma once

#include <cstdint>
#include <memory>

#include "engine/maths/color.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class Description;
class Texture;

enum class CameraClear { Nothing, Depth, Color };

// All that a camera is to the renderer. Screen points are pixels from the bottom left, viewport points are
// shares (0 to 1) of the camera's part of the screen; both carry the distance along the view axis in z.
struct CameraView {
    Vector3 position{0, 0, 0};
    Quaternion rotation = NoRotation;
    bool orthographic = false;
    float fieldOfView = 60;      // from bottom to top, in degrees
    float orthographicSize = 5;  // half the height that is seen
    float nearPlane = 0.3f;
    float farPlane = 1000;

    Vector2 screenSize{1280, 720};    // of the window or of the target, in pixels
    Rect viewport{{0, 0}, {1, 1}};    // the part of it that the camera fills
    std::shared_ptr<Texture> target;  // in place of the window

    CameraClear clear = CameraClear::Color;
    Color clearColor = Color::FromHex(0xA8DCF5);
    float depth = 0;  // cameras with a higher depth draw later, on top
    std::uint32_t layerMask = ~0u;
    bool isScreen = false;  // shows only canvases that lie on the screen itself
    bool bloom = false;     // bright parts glow; both also need their flag in RenderSettings
    bool colorGrading = false;

    float Aspect() const;
    Rect PixelRect() const { return {viewport.position * screenSize, viewport.size * screenSize}; }
    float PixelsPerUnit(float distance) const;
    Matrix4 ViewMatrix() const;
    Matrix4 ProjectionMatrix() const;

    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 WorldToScreen(const Vector3& point) const { return ViewportToScreen(WorldToViewport(point)); }
    Vector3 ScreenToWorld(const Vector3& point) const { return ViewportToWorld(ScreenToViewport(point)); }
    Vector3 ScreenToViewport(const Vector3& point) const;
    Vector3 ViewportToScreen(const Vector3& point) const;
    Ray ScreenRay(const Vector2& point) const;  // starts on the near plane

    bool DrawsLayer(int layer) const { return (layerMask >> layer & 1) != 0; }

    static void Describe(Description& view);  // what scenes may set
};

}  // namespace Velmora
