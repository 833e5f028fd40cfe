#pragma once

#include <functional>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/flags.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class CameraServiceProvider;
class SceneObject;

// To the CameraService. Cameras go by the tags CityGameCamera and GameUICamera; an unknown id is ignored.

// The service writes the camera into the message, which the sender keeps and reads in a later frame.
struct QueryCamera : DirectMessage {
    UniqueId cameraId;
    Ref<CameraServiceProvider> cameraProvider;
};
struct EnableCamera : DirectMessage {
    UniqueId cameraId;
};
struct DisableCamera : DirectMessage {
    UniqueId cameraId;
};
// Draws the camera above the next two in the order, until it is lowered again.
struct RaiseCameraPriority : DirectMessage {
    UniqueId cameraId;
};
struct LowerCameraPriority : DirectMessage {
    UniqueId cameraId;
};

// To the city's camera rig.

enum class CameraFocusZoom { CloseZoom, BaseZoom, MediumZoom, FarZoom, FarthestZoom, MAX };

enum class FocusOnTargetSetupOptions {
    Nothing = 0,
    UseOverridenSpeed = 1,
    ReleaseControlWhenDone = 2,
    KeepZoom = 4  // whatever the zoom value says
};
template <>
inline constexpr bool isFlags<FocusOnTargetSetupOptions> = true;

// Flies to a place, or after an object. Without ReleaseControlWhenDone the camera stays with it, and never
// calls back, until StopCameraFocus.
struct FocusCameraOnTarget : DirectMessage {
    Vector3 targetLocation{0, 0, 0};
    Ref<SceneObject> target;  // counts in place of the location while it exists
    bool alignWithTarget = false;
    CameraFocusZoom zoomValue = CameraFocusZoom::CloseZoom;  // MAX is taken as CloseZoom
    int yawDegrees = 0;                                      // added to the target's when aligning
    std::function<void()> callback;
    FocusOnTargetSetupOptions options = FocusOnTargetSetupOptions::Nothing;
};
struct StartCameraFocus : DirectMessage {};  // holds the camera where it is
struct StopCameraFocus : DirectMessage {};   // gives it back to the player
struct EnableCameraDrag : DirectMessage {};  // only a dragged building moves it
struct ResetCameraDrag : DirectMessage {};   // ignores fingers for half a second

// Lifts the picture by a share of the screen's height, above a tray that covers the lower part. 0 lowers it again.
struct LiftCameraView : DirectMessage {
    float share = 0;
};
// Moves it to the left by a share of that height, beside a tag on the right.
struct ShiftCameraView : DirectMessage {
    float share = 0;
};
// What lies over the upper part of the city for a while, as a share of the screen's height. A lot on which the player places
// something comes out from under it.
struct CoverCityView : BroadcastMessage {
    float share = 0;
};

struct ZoomChanged : BroadcastMessage {
    float currentZoom = 0;  // the distance, negated
};

}  // namespace Velmora
