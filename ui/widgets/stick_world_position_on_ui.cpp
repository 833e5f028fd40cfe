#include "ui/widgets/stick_world_position_on_ui.h"

#include "core/space/camera_utilities.h"
#include "engine/scene/scene_object.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void StickWorldPositionOnUI::Initialize(const Vector3& point) {
    worldPosition = point;
    isInitialized = true;
    GetTransform().SetLocalScale(Vector3(1));
    OnLateUpdate();
}

// Projected in every frame, since the lens and the window change too while the camera stands still.
void StickWorldPositionOnUI::OnLateUpdate() {
    if (!isInitialized) return;
    if (!worldCamera) worldCamera = CameraUtilities::GetCamera();
    if (!worldCamera) return;
    const Vector3 place(ViewManager::Instance().GetUiPositionFromWorldPos(worldCamera, worldPosition), 0);
    const Vector3 move = place - GetTransform().LocalPosition();
    if (std::abs(move.x) + std::abs(move.y) > 0.01f) GetTransform().SetLocalPosition(place);
}

}  // namespace Velmora
