/*
 * Names the camera structs' fields to the Description that is passed in, as member pointers, so
 * the structs themselves stay plain data with their own defaults. A new field has to be added to
 * its list here as well as to its struct, or the Description isn't told of it.
 */
#include "world/camera/camera_target_settings.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void CameraTargetSettings::Describe(Description& settings) {
    using Self = CameraTargetSettings;
    settings
        .Add<&Self::maxSpeed, &Self::impulseDecayFactor, &Self::impulseDragThreshold,
             &Self::moveForceMultiplier, &Self::clockForceMultiplier, &Self::zoomForceMultiplier,
             &Self::minZoom, &Self::maxZoom, &Self::baseZoom, &Self::baseFieldOfView, &Self::fieldOfViewLimit,
             &Self::fieldOfViewDelta, &Self::speedThresholdFOV, &Self::zoomFloorSpeedReduction,
             &Self::zoomCeilingSpeedIncrease, &Self::autoYawSpeed, &Self::autoZoomSpeed,
             &Self::overridenFocusSpeed, &Self::focusDampForce, &Self::cameraFocusZoomValues,
             &Self::pitchForceMultiplier, &Self::yawForceMultiplier, &Self::minPitch, &Self::maxPitch>();
}

void CameraMapData::Describe(Description& map) {
    using Self = CameraMapData;
    map.Add<&Self::useCameraConstraints, &Self::mapCenter, &Self::boundsSize>();
}

}  // namespace Velmora
