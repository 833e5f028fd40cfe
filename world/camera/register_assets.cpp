/*
 * Registers camera settings as a record kind with the suffix .settings.yaml.
 */
#include "engine/assets/records.h"
#include "world/camera/camera_target_settings.h"

namespace Velmora {

void RegisterWorldCameraAssets(Assets& assets) {
    AddRecordKind<CameraTargetSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
