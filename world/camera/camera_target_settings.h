#pragma once

#include <array>

#include "engine/maths/vector.h"

namespace Velmora {

class Description;

// How the city's camera answers to fingers. Zooms are distances from the point that it looks at.
struct CameraTargetSettings {
    float maxSpeed = 0;              // of a glide, and of a focus flight that doesn't override it
    float impulseDecayFactor = 0;    // a glide lasts at most the inverse of this, in seconds
    float impulseDragThreshold = 0;  // the speed at which it ends
    float moveForceMultiplier = 0;   // speed for each pixel that the finger moves in 1/60 s
    float clockForceMultiplier = 0;  // degrees for each degree of a twist
    float zoomForceMultiplier = 0;   // distance for a pinch by the height of the screen
    float minZoom = 0, maxZoom = 0, baseZoom = 0;

    // The lens widens by so much a frame while the camera is faster than the threshold.
    float baseFieldOfView = 0, fieldOfViewLimit = 0, fieldOfViewDelta = 0, speedThresholdFOV = 0;

    // Shares by which it pans slower when closest and faster when farthest.
    float zoomFloorSpeedReduction = 0, zoomCeilingSpeedIncrease = 0;

    // Focus flights.
    float autoYawSpeed = 180;
    float autoZoomSpeed = 40;
    float overridenFocusSpeed = 150;
    float focusDampForce = 10;
    std::array<float, 5> cameraFocusZoomValues{13, 20, 30, 64, 100};  // by CameraFocusZoom

    // The rig keeps the pitch that its scene gives it.
    float pitchForceMultiplier = 0, yawForceMultiplier = 0, minPitch = 0, maxPitch = 0;

    static void Describe(Description& settings);
};

// How far the player can pan in one city.
struct CameraMapData {
    bool useCameraConstraints = false;
    Vector3 mapCenter{0, 0, 0};
    Vector3 boundsSize{0, 0, 0};

    static void Describe(Description& map);
};

}  // namespace Velmora
