/*
 * Registers the component types of the camera's provider and target with the engine.
 */
#include "engine/scene/component_type.h"
#include "world/camera/camera_service.h"
#include "world/camera/camera_target.h"

namespace Velmora {

void RegisterWorldCameraComponents() {
    RegisterComponents<CameraServiceProvider, CameraTarget>();
}

}  // namespace Velmora
