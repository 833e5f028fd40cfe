#pragma once

#include <memory>
#include <optional>

#include "core/messaging/communicator_behaviour.h"
#include "messages/camera.h"
#include "services/input/input_receiver.h"
#include "world/camera/camera_target_settings.h"

namespace Velmora {

class CameraTarget;
class VirtualCamera;

class CameraTargetInputReceiver : public InputReceiver<CameraInputLayer> {
public:
    explicit CameraTargetInputReceiver(CameraTarget& rig) : cameraTarget(rig) {}

    void ProcessInput(const InputReport& report) override;

private:
    CameraTarget& cameraTarget;
    double dragBlockTimer = -1;
};

// The rig of the city's camera: the point on the ground that it looks at. One finger pans it, two zoom and
// turn, a dragged building pulls it along, and messages (messages/camera.h) fly it somewhere.
class CameraTarget : public CommunicatorBehaviour {
public:
    static constexpr float TARGET_FPS = 60;
    static constexpr float ZOOM_DEADZONE = 0.1f;
    static constexpr float FOCUS_DEADZONE = 0.01f;
    static constexpr double CAMERA_DISABLED_TIMER = 0.5;

    enum class ControlState { Free, Locked, LockedControl, BuildingDrag };

    ControlState GetControlState() const { return controlState; }
    bool IsFlying() const { return controlState == ControlState::LockedControl; }
    // Whether it is the player's, or will be in a moment.
    bool CanBeSentElsewhere() const;
    float Zoom() const;  // the distance
    float Yaw() const;
    float Speed() const { return currentSpeed; }
    float CoveredShare() const { return coveredShare; }  // of the screen, from its upper edge
    Vector3 InsideMap(const Vector3& position) const;    // the nearest place where the player could bring it

    // These count only while the camera is the player's.
    void TryUpdateDragData(const Vector2& delta);
    void UpdateYawData(float twistAngle);
    // What is seen at the point of the screen stays there. Without one that is what the rig looks at.
    void UpdateZoomData(float pinchRatio, std::optional<Vector2> point = {});
    void DoBuildingDrivenDrag(const Vector3& drag);

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { inputReceiver.SetEnabled(false); }

    static void Describe(Description& rig);

    Ref<VirtualCamera> mainVirtualCamera;
    std::shared_ptr<const CameraTargetSettings> settings;
    CameraMapData cameraMapData;

private:
    void SetupCommunicatorCallback() override;
    void OnFocusCameraOnTarget(const FocusCameraOnTarget& focus);
    void OnResetCameraDrag();

    void Push(const Vector2& delta);
    void StopMoving();
    void Glide(float seconds);
    void Pinch();
    void Fly(float seconds);
    void AdjustFieldOfView();
    void SetZoom(float distance);
    void PlaceView();
    void SetYaw(float degrees);
    float ZoomRatioSpeedModifier() const;

    CameraTargetInputReceiver inputReceiver{*this};
    double cameraDisabledTimeout = -1;
    ControlState controlState = ControlState::Free;

    Vector2 moveDirection{0, 0};
    float primordialImpulse = 0;  // 0 while it doesn't glide
    float currentDecay = 0;
    float currentSpeed = 0;
    float yawDelta = 0, zoomDelta = 0;  // of this frame
    std::optional<Vector2> zoomPoint;
    float announcedZoom = 0;
    Vector2 viewOffset{0, 0}, wantedViewOffset{0, 0};  // of the picture, in heights of the screen
    bool isViewHeld = false;                           // by a finger that was down when the order came
    float coveredShare = 0;

    FocusCameraOnTarget focusedTarget;
    Vector3 focusTransformPosition{0, 0, 0};  // runs ahead; the rig follows it softly
};

}  // namespace Velmora
