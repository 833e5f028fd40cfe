#include "world/camera/camera_target_settings.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void CameraTargetSettings::Describe(Description& settings) {
    settings.Add("maxSpeed", &CameraTargetSettings::maxSpeed);
    settings.Add("impulseDecayFactor", &CameraTargetSettings::impulseDecayFactor);
    settings.Add("impulseDragThreshold", &CameraTargetSettings::impulseDragThreshold);
    settings.Add("moveForceMultiplier", &CameraTargetSettings::moveForceMultiplier);
    settings.Add("clockForceMultiplier", &CameraTargetSettings::clockForceMultiplier);
    settings.Add("zoomForceMultiplier", &CameraTargetSettings::zoomForceMultiplier);
    settings.Add("minZoom", &CameraTargetSettings::minZoom);
    settings.Add("maxZoom", &CameraTargetSettings::maxZoom);
    settings.Add("baseZoom", &CameraTargetSettings::baseZoom);
    settings.Add("baseFieldOfView", &CameraTargetSettings::baseFieldOfView);
    settings.Add("fieldOfViewLimit", &CameraTargetSettings::fieldOfViewLimit);
    settings.Add("fieldOfViewDelta", &CameraTargetSettings::fieldOfViewDelta);
    settings.Add("speedThresholdFOV", &CameraTargetSettings::speedThresholdFOV);
    settings.Add("zoomFloorSpeedReduction", &CameraTargetSettings::zoomFloorSpeedReduction);
    settings.Add("zoomCeilingSpeedIncrease", &CameraTargetSettings::zoomCeilingSpeedIncrease);
    settings.Add("autoYawSpeed", &CameraTargetSettings::autoYawSpeed);
    settings.Add("autoZoomSpeed", &CameraTargetSettings::autoZoomSpeed);
    settings.Add("overridenFocusSpeed", &CameraTargetSettings::overridenFocusSpeed);
    settings.Add("focusDampForce", &CameraTargetSettings::focusDampForce);
    settings.Add("cameraFocusZoomValues", &CameraTargetSettings::cameraFocusZoomValues);
    settings.Add("pitchForceMultiplier", &CameraTargetSettings::pitchForceMultiplier);
    settings.Add("yawForceMultiplier", &CameraTargetSettings::yawForceMultiplier);
    settings.Add("minPitch", &CameraTargetSettings::minPitch);
    settings.Add("maxPitch", &CameraTargetSettings::maxPitch);
}

void CameraMapData::Describe(Description& map) {
    map.Add("useCameraConstraints", &CameraMapData::useCameraConstraints);
    map.Add("mapCenter", &CameraMapData::mapCenter);
    map.Add("boundsSize", &CameraMapData::boundsSize);
}

}  // namespace Velmora
