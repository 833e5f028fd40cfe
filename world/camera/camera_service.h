#pragma once

#include "core/ids/unique_id.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/maths/vector.h"

namespace Velmora {

class Camera;
class CameraServiceProvider;
class CameraTarget;

// The roles of cameras; later ones draw on top.
enum class CameraOrder {
    GameMain,
    GameOverlay0,
    GameOverlay1,
    GameOverlay2,
    GameOverlay3,
    GameOverlay4,
    GameUI,
    Ceremonies0,
    Ceremonies1,
    Ceremonies2
};

// Puts the cameras in order and finds them by id (messages/camera.h). Outlives restarts of the game.
class CameraService : public ServiceCommunicatorBehaviour<CameraService, CameraServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void OnRegister(CameraServiceProvider& provider) override;
    void DestroyServicesObject() override {}

    CameraServiceProvider* Find(const UniqueId& cameraId) const;
    template <class TMessage>
    void Forward(void (CameraServiceProvider::*operation)());
    void ShowLowestCamera(bool show);
};

// Stands beside a Camera.
class CameraServiceProvider : public ProviderFor<CameraService, CameraServiceProvider> {
public:
    static constexpr int MIN_DEPTH = 0;
    static constexpr int DEPTH_INCREMENT = 2;

    int Priority() const override { return static_cast<int>(cameraOrder); }
    Ref<Camera> GetCamera() const;
    const UniqueId& GetCameraUniqueId() const { return cameraTag; }

    void SetDepth(int depth);
    void RaiseDepthPriority() { ApplyDepth(normalDepth + DEPTH_INCREMENT); }
    void LowerDepthPriority() { ApplyDepth(normalDepth); }
    void EnableCamera();
    void DisableCamera();

    // Pans the rig in every frame until it is zero again: x is to the right on the screen, z up.
    void SetCameraDragVector(const Vector3& drag);
    bool IsDragging() const { return cameraDragVector != Vector3(0); }

    void OnUpdate() override;

    static void Describe(Description& provider);

    UniqueId cameraTag;
    CameraOrder cameraOrder = CameraOrder::GameMain;
    Ref<CameraTarget> cameraTarget;

private:
    void ApplyDepth(int depth);

    int normalDepth = MIN_DEPTH;
    Vector3 cameraDragVector{0, 0, 0};
};

}  // namespace Velmora
