/*
 * Turns messages that name a camera by id into calls on the provider that stands beside it, and
 * gives the cameras their drawing depths. The service looks providers up in one ordered list,
 * which also decides the depths. A provider remembers its normal depth, so that a raise can be
 * undone, and passes a drag on to the rig in each update while the drag isn't zero.
 */
#include "world/camera/camera_service.h"

#include "core/ids/field_kinds.h"
#include "core/loading/loading_messages.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "messages/camera.h"
#include "world/camera/camera_target.h"

namespace Velmora {

// A message whose id fits no provider is dropped silently.
template <class TMessage>
void CameraService::Forward(void (CameraServiceProvider::*operation)()) {
    On<TMessage>([this, operation](const TMessage& message) {
        if (CameraServiceProvider* provider = Find(message.cameraId)) (provider->*operation)();
    });
}

void CameraService::SetupCommunicatorCallback() {
    On<QueryCamera>([this](QueryCamera& query) { query.cameraProvider = Find(query.cameraId); });
    Forward<EnableCamera>(&CameraServiceProvider::EnableCamera);
    Forward<DisableCamera>(&CameraServiceProvider::DisableCamera);
    Forward<RaiseCameraPriority>(&CameraServiceProvider::RaiseDepthPriority);
    Forward<LowerCameraPriority>(&CameraServiceProvider::LowerDepthPriority);
    On<GameLoadingLoadMinigameFinishedNotice>([this] { ShowLowestCamera(false); });
    On<GameLoadingUnloadMinigameFinishedNotice>([this] { ShowLowestCamera(true); });
}

// Renumbers all providers, as a new one may land in the middle: three of them get 0, 1 and 2. This
// also ends a raise that is in effect, because SetDepth writes the normal depth to the camera.
void CameraService::OnRegister(CameraServiceProvider&) {
    int depth = CameraServiceProvider::MIN_DEPTH;
    for (CameraServiceProvider& provider : GetAllValidProviders()) provider.SetDepth(depth++);
}

// The id asked for may be more specific than the provider's tag, and the first fit wins. Providers
// without a tag are passed over.
CameraServiceProvider* CameraService::Find(const UniqueId& cameraId) const {
    for (CameraServiceProvider& provider : GetAllValidProviders()) {
        const UniqueId& id = provider.GetCameraUniqueId();
        if (!id.IsEmpty() && cameraId.Is(id)) return &provider;
    }
    return nullptr;
}

void CameraService::ShowLowestCamera(bool show) {
    if (CameraServiceProvider* provider = GetFirstValidProvider()) provider->Object().SetActive(show);
}

void CameraServiceProvider::Describe(Description& provider) {
    using Self = CameraServiceProvider;
    provider.Add<&Self::cameraTag, &Self::cameraOrder>();
    provider.AddOptional<&Self::cameraTarget>();
}

Ref<Camera> CameraServiceProvider::GetCamera() const {
    return Object().Get<Camera>();
}

void CameraServiceProvider::SetDepth(int depth) {
    normalDepth = depth;
    ApplyDepth(depth);
}

void CameraServiceProvider::ApplyDepth(int depth) {
    GetCamera()->settings.depth = static_cast<float>(depth);
}

void CameraServiceProvider::EnableCamera() {
    GetCamera()->SetEnabled(true);
}

void CameraServiceProvider::DisableCamera() {
    GetCamera()->SetEnabled(false);
}

// Turned back by the rig's pitch, so that up the screen becomes the y by which the rig pans forward.
void CameraServiceProvider::SetCameraDragVector(const Vector3& drag) {
    if (!cameraTarget) return;
    // At a pitch of 90 degrees the sine is -1 and the cosine 0, so a drag of (0, 0, 1) becomes (0,
    // 1, 0). The rig uses just x and y of the result.
    const float angle = -glm::radians(cameraTarget->GetTransform().Angles().x);
    const float sine = std::sin(angle), cosine = std::cos(angle);
    cameraDragVector = {drag.x, drag.y * cosine - drag.z * sine, -(drag.y * sine + drag.z * cosine)};
}

void CameraServiceProvider::OnUpdate() {
    if (cameraTarget && IsDragging()) cameraTarget->DoBuildingDrivenDrag(cameraDragVector);
}

}  // namespace Velmora
