#pragma once

#include <limits>
#include <vector>

#include "engine/rendering/camera.h"
#include "engine/space/space.h"

namespace Velmora {

struct RaycastSetup {
    Ref<Camera> camera;  // the main one when empty
    float distance = std::numeric_limits<float>::max();
    LayerMask layer = EveryLayer;
};

// What lies under a point of the screen (pixels from the bottom left). A camera left out is the main one;
// without any these throw.
namespace CameraUtilities {

inline Ref<Camera> GetCamera() {
    return Camera::Main();
}
// For scenes that fill the screen. Enabling brings back the camera that was disabled last.
void DisableMainCamera();
void EnableMainCamera();

// Where the view meets the level at a height. The answer lies at height 0.
Vector3 ScreenToGround(const Vector2& screenInputPosition, const Ref<Camera>& cam = nullptr,
                       float distance = 0);

RaycastHit RaycastFromInput(const Vector2& screenInputPosition, const RaycastSetup& setup = {});
RaycastHit RaycastFromInput(const Vector2& screenInputPosition, const RaycastSetup& setup, Ray& ray);
std::vector<Ref<Collider>> RaycastAllFromInput(const Vector2& screenInputPosition,
                                               const Ref<Camera>& cam = nullptr);

// Turns an object to the camera and scales it so that it looks as large at any distance.
void RenderAsBillboard(SceneObject& sceneObject, const Vector3& baseScale, const Ref<Camera>& cam = nullptr);

}  // namespace CameraUtilities

// How the camera follows gestures.
struct CameraSettingsData {
    struct Container {
        float gestureThreshold = 10;
        float speed = 0.3f;
        bool invertAxis = false;
    };
    Container pitch{10, 0.3f, true};
    Container yaw{1, 1.5f, false};
    Container zoom{0.01f, 0.05f, true};
    float panThreshold = 6;
    float camPanningSpeed = 1;
};

struct CameraConstraints {
    float zoomIn = 0, zoomOut = 0, minPitch = 0, maxPitch = 0;
};

}  // namespace Velmora
