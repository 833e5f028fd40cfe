/*
 * Moves the rig of the city's camera by touches, by dragged buildings and by flights that messages
 * order. Input and messages mostly just record what is wanted: an impulse, a turn, a pinch or a
 * target. OnUpdate then carries it out in a fixed order, with flight, glide, turn and pinch first
 * and the lens and the offset of the picture after them, since these depend on the speed and zoom
 * of the frame. controlState decides whose wishes count. The zoom has no field of its own; it is
 * read from the virtual camera's follow offset.
 */
#include "world/camera/camera_target.h"

#include <algorithm>
#include <cmath>

#include "core/actions/game_action_message.h"
#include "core/space/camera_utilities.h"
#include "core/util/math_utils.h"
#include "engine/assets/field_kinds.h"
#include "engine/input/input.h"
#include "engine/rendering/display.h"
#include "engine/rendering/virtual_camera.h"
#include "engine/scene/field_kinds.h"
#include "messages/player_action.h"

namespace Velmora {

namespace {

// Steps without overshooting: from 10 towards 15 by at most 2 gives 12, towards 11 gives exactly
// 11. mostStep must not be negative, or the limits of the clamp would be reversed.
float MoveTowards(float value, float target, float mostStep) {
    return std::clamp(target, value - mostStep, value + mostStep);
}

Vector3 OnGround(const Vector3& vector) {
    return {vector.x, 0, vector.z};
}

}  // namespace

void CameraTargetInputReceiver::ProcessInput(const InputReport& report) {
    if (report.status != TouchStatus::Active) return;
    if (report.multiTouch.active) {
        // Restarted by every report with two fingers, so that the finger that stays down a little
        // longer after a pinch doesn't pan the city.
        dragBlockTimer = InputSettings::Current().dragBlockDuration;
        cameraTarget.UpdateZoomData(
            report.multiTouch.pinchRatio,
            InputSettings::Current().ConvertReferenceScreenToLocal(report.Cursor().current));
        cameraTarget.UpdateYawData(report.multiTouch.twistAngle);
    } else if (dragBlockTimer >= 0) {
        dragBlockTimer -= Application::Current().GetClock().DeltaTime();
    } else {
        cameraTarget.TryUpdateDragData(report.Cursor().Delta());
    }
}

void CameraTarget::Describe(Description& rig) {
    using Self = CameraTarget;
    rig.Add<&Self::mainVirtualCamera, &Self::settings, &Self::cameraMapData>();
}

void CameraTarget::SetupCommunicatorCallback() {
    On(&CameraTarget::OnFocusCameraOnTarget);
    On<StopCameraFocus>([this] { controlState = ControlState::Free; });
    On<StartCameraFocus>([this] {
        // Glide runs in every control state, so an impulse left over would carry the locked camera
        // on.
        StopMoving();
        controlState = ControlState::Locked;
    });
    On<EnableCameraDrag>([this] { controlState = ControlState::BuildingDrag; });
    On<ResetCameraDrag>(&CameraTarget::OnResetCameraDrag);
    On<LiftCameraView>([this](const LiftCameraView& order) {
        wantedViewOffset.y = order.share;
        isViewHeld = true;
    });
    On<CoverCityView>([this](const CoverCityView& cover) { coveredShare = cover.share; });
    On<ShiftCameraView>([this](const ShiftCameraView& order) { wantedViewOffset.x = -order.share; });
}

void CameraTarget::OnCreated() {
    // Frames that come faster than the reports of a finger would see it rest, which stops a flick.
    Application::Current().Get<Display>().frameRate = static_cast<int>(TARGET_FPS);
    inputReceiver.SetEnabled(true);
    SetZoom(settings->baseZoom);
    mainVirtualCamera->fieldOfView = settings->baseFieldOfView;
}

void CameraTarget::OnFocusCameraOnTarget(const FocusCameraOnTarget& focus) {
    focusedTarget = focus;
    // zoomValue becomes an index into the settings' zoom values in Fly, so MAX is replaced before
    // it gets there.
    if (focus.zoomValue == CameraFocusZoom::MAX) focusedTarget.zoomValue = CameraFocusZoom::CloseZoom;
    focusTransformPosition = GetTransform().Position();
    StopMoving();
    controlState = ControlState::LockedControl;
}

// A flight may be replaced if it would end in the player's hands anyway. One with a callback may
// not: a new focus overwrites focusedTarget, and the callback would be lost.
bool CameraTarget::CanBeSentElsewhere() const {
    return controlState == ControlState::Free ||
           (IsFlying() && !focusedTarget.callback &&
            HasEither(focusedTarget.options, FocusOnTargetSetupOptions::ReleaseControlWhenDone));
}

// Input stays off for half a second, which OnUpdate counts down before it enables the receiver
// again.
void CameraTarget::OnResetCameraDrag() {
    inputReceiver.SetEnabled(false);
    cameraDisabledTimeout = CAMERA_DISABLED_TIMER;
}

// In a long frame the finger gets further without being faster.
void CameraTarget::TryUpdateDragData(const Vector2& delta) {
    // At 60 frames a second this is 1. A finger that covers 20 in a frame of 1/30 second gives 20
    // / 2 = 10, the same push as 10 in a normal frame. A frame without duration is skipped, as it
    // would divide by zero.
    const float frames = static_cast<float>(Application::Current().GetClock().DeltaTime()) * TARGET_FPS;
    if (controlState == ControlState::Free && frames > 0) Push(delta / frames);
}

// Push reverses its input, so the minus makes the rig go with the drag: (3, 4) ends as the
// direction (0.6, 0.8) with length 5.
void CameraTarget::DoBuildingDrivenDrag(const Vector3& drag) {
    if (controlState == ControlState::Free || controlState == ControlState::BuildingDrag)
        Push(-Vector2(drag));
}

void CameraTarget::UpdateYawData(float twistAngle) {
    yawDelta = controlState == ControlState::Free ? settings->clockForceMultiplier * twistAngle : 0;
}

void CameraTarget::UpdateZoomData(float pinchRatio, std::optional<Vector2> point) {
    if (controlState != ControlState::Free) return;
    zoomDelta = pinchRatio;
    zoomPoint = point;
}

// The city moves with the finger, so the rig moves against it.
void CameraTarget::Push(const Vector2& delta) {
    // A finger at rest pushes with length 0. That replaces the impulse with 0, which stops a
    // glide, and the test keeps the direction from being divided by zero.
    const float length = glm::length(delta);
    moveDirection = length > 0 ? -delta / length : Vector2(0);
    primordialImpulse = length * settings->moveForceMultiplier;
    currentDecay = 1;
}

void CameraTarget::StopMoving() {
    primordialImpulse = currentDecay = currentSpeed = 0;
    yawDelta = zoomDelta = 0;
}

void CameraTarget::OnUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    if (!inputReceiver.IsEnabled()) {
        cameraDisabledTimeout -= seconds;
        inputReceiver.SetEnabled(cameraDisabledTimeout < 0);
    }

    if (controlState == ControlState::LockedControl) Fly(seconds);
    if (currentDecay > 0) Glide(seconds);
    if (yawDelta != 0) {
        SetYaw(Yaw() + yawDelta);
        AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::CameraRotated);
        GameActionMessage::Broadcast<Tags::Rotate>(Communicator(), {UniqueId::Create<Tags::GameCamera>()},
                                                   std::abs(yawDelta));
    }
    // Must come before the announcement below, because Pinch compares with the zoom announced last
    // to decide whether to report itself.
    if (zoomDelta != 0) Pinch();
    // Also at the start and in a flight: how far shadows reach goes by it.
    if (std::abs(announcedZoom - Zoom()) > ZOOM_DEADZONE) {
        announcedZoom = Zoom();
        Broadcast(ZoomChanged{.currentZoom = -Zoom()});
    }
    AdjustFieldOfView();
    PlaceView();
    // These belong to one frame; left standing, a single report would go on turning and zooming in
    // frames without input.
    yawDelta = zoomDelta = 0;
}

void CameraTarget::Glide(float seconds) {
    // Below zero its square would grow again.
    currentDecay = std::max(currentDecay - settings->impulseDecayFactor * seconds, 0.0f);
    // The square lets the glide fade fast at first and softly at the end: when the decay is down
    // to 0.5, a quarter of the impulse is left.
    const float effectiveImpulse = primordialImpulse * currentDecay * currentDecay;
    if (effectiveImpulse <= settings->impulseDragThreshold) {
        primordialImpulse = currentDecay = currentSpeed = 0;
        return;
    }
    currentSpeed = std::min(effectiveImpulse, settings->maxSpeed);

    // The push is in directions of the screen, so it is turned by the yaw to pan the right way
    // over the ground.
    const Vector3 direction = FromEuler({0, Yaw(), 0}) * Vector3(moveDirection.x, 0, moveDirection.y);
    const Vector3 position =
        GetTransform().Position() + direction * currentSpeed * ZoomRatioSpeedModifier() * seconds;
    GetTransform().SetPosition(InsideMap(position));
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::CameraMoved);
}

Vector3 CameraTarget::InsideMap(const Vector3& position) const {
    if (!cameraMapData.useCameraConstraints) return position;
    return Bounds{cameraMapData.mapCenter, cameraMapData.boundsSize * 0.5f}.ClosestPoint(position);
}

void CameraTarget::Pinch() {
    const float closer = zoomDelta * settings->zoomForceMultiplier;
    const float before = Zoom();
    SetZoom(std::clamp(before - closer, settings->minZoom, settings->maxZoom));
    if (zoomPoint && Camera::Main()) {
        const Vector3 position = GetTransform().Position();
        const Vector3 way =
            OnGround(CameraUtilities::ScreenToGround(*zoomPoint, nullptr, position.y) - position);
        // Moving by the share of the distance that the zoom lost keeps the ground under the
        // fingers in place. From 20 to 15 the rig goes a quarter of the way to the point; from 20
        // to 25 it backs off by a quarter. At a zoom limit nothing changes, so the rig stays too.
        GetTransform().SetPosition(InsideMap(position + way * (1 - Zoom() / before)));
    }
    // Small pinches add up against the zoom announced last, and are reported once they exceed the
    // dead zone together.
    if (std::abs(announcedZoom - Zoom()) <= ZOOM_DEADZONE) return;
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::CameraZoomed);
    const auto camera = UniqueId::Create<Tags::GameCamera>();
    closer > 0 ? GameActionMessage::Broadcast<Tags::ZoomIn>(Communicator(), {camera})
               : GameActionMessage::Broadcast<Tags::ZoomOut>(Communicator(), {camera});
}

// The target is read anew in each frame, so a moving one is followed. The flight has two stages:
// focusTransformPosition goes ahead at a steady speed, and the rig is damped towards it.
void CameraTarget::Fly(float seconds) {
    const FocusCameraOnTarget& focus = focusedTarget;
    Transform& rig = GetTransform();
    const Vector3 location = focus.target ? focus.target->GetTransform().Position() : focus.targetLocation;
    const float objectYaw = focus.target ? focus.target->GetTransform().Angles().y : 0;
    const float yaw = focus.alignWithTarget ? objectYaw + static_cast<float>(focus.yawDegrees) : Yaw();
    const float zoom = HasEither(focus.options, FocusOnTargetSetupOptions::KeepZoom)
                           ? Zoom()
                           : settings->cameraFocusZoomValues[static_cast<std::size_t>(focus.zoomValue)];

    const bool isFast = HasEither(focus.options, FocusOnTargetSetupOptions::UseOverridenSpeed);
    const float step = (isFast ? settings->overridenFocusSpeed : settings->maxSpeed) * seconds;
    const Vector3 way = OnGround(location - focusTransformPosition);
    const float distance = glm::length(way);
    // With 10 to go and a step of 4 this covers 4, 4 and then the last 2. The test also avoids a
    // division by zero on arrival.
    focusTransformPosition += distance > step ? way * (step / distance) : way;
    rig.SetPosition(MathUtils::Damp(rig.Position(), focusTransformPosition, settings->focusDampForce));

    SetZoom(MoveTowards(Zoom(), zoom, settings->autoZoomSpeed * seconds));
    // Takes the shorter way round: from 350 to 10 degrees the difference of -340 becomes a turn of
    // 20.
    const float turn = std::remainder(yaw - Yaw(), 360.0f);
    if (turn != 0) SetYaw(Yaw() + MoveTowards(0, turn, settings->autoYawSpeed * seconds));

    // The exact comparison of zooms works because MoveTowards returns the target itself in the
    // last step. The yaw isn't waited for; what is left of the turn is made at once below. Without
    // ReleaseControlWhenDone the flight goes on and holds the camera at the target.
    const bool hasArrived =
        glm::length(OnGround(location - rig.Position())) < FOCUS_DEADZONE && Zoom() == zoom;
    if (!hasArrived || !HasEither(focus.options, FocusOnTargetSetupOptions::ReleaseControlWhenDone)) return;
    rig.SetPosition(location);
    SetYaw(yaw);
    controlState = ControlState::Free;
    // The callback is taken out and the control released first, since it may order the next
    // flight, which sets both focusedTarget and controlState. Taking it out also keeps it from
    // running twice.
    if (const auto callback = std::exchange(focusedTarget.callback, nullptr)) callback();
}

void CameraTarget::AdjustFieldOfView() {
    const bool isFast = currentSpeed > settings->speedThresholdFOV;
    float& lens = mainVirtualCamera->fieldOfView;
    lens = MoveTowards(lens, isFast ? settings->fieldOfViewLimit : settings->baseFieldOfView,
                       settings->fieldOfViewDelta);
}

// The camera moves in its own plane, and the rig stays where it is. Not under a finger that is still pulling a card out of
// the menu: it has aimed already.
void CameraTarget::PlaceView() {
    // Once no finger is down the hold ends, and it stays ended until the next LiftCameraView.
    isViewHeld =
        isViewHeld && std::ranges::any_of(Application::Current().Get<Input>().Touches(), &Touch::IsDown);
    if (!isViewHeld) viewOffset = MathUtils::Damp(viewOffset, wantedViewOffset, settings->focusDampForce);
    // The height of what is visible at the rig's distance, which turns offsets in screen heights
    // into distances. With a zoom of 10 and a field of view of 60 degrees it is about 11.5, so an
    // offset of 0.1 shifts the camera by 1.15. The camera goes the opposite way to the picture,
    // hence the minus.
    const float height = 2 * Zoom() * std::tan(glm::radians(mainVirtualCamera->fieldOfView / 2));
    mainVirtualCamera->followOffset.x = -viewOffset.x * height;
    mainVirtualCamera->followOffset.y = -viewOffset.y * height;
}

// Scales the pan speed evenly on either side of the base zoom. With a base of 20, a minimum of 10
// and a reduction of 0.5, a zoom of 15 gives 1 - 5 / 10 * 0.5 = 0.75.
float CameraTarget::ZoomRatioSpeedModifier() const {
    const float beyond = Zoom() - settings->baseZoom;
    if (beyond < 0)
        return 1 + beyond / (settings->baseZoom - settings->minZoom) * settings->zoomFloorSpeedReduction;
    if (beyond > 0)
        return 1 + beyond / (settings->maxZoom - settings->baseZoom) * settings->zoomCeilingSpeedIncrease;
    return 1;
}

float CameraTarget::Zoom() const {
    return -mainVirtualCamera->followOffset.z;
}

// The camera sits behind the rig on its z axis, so the distance is stored negated, and Zoom turns
// it back.
void CameraTarget::SetZoom(float distance) {
    mainVirtualCamera->followOffset.z = -distance;
}

float CameraTarget::Yaw() const {
    return GetTransform().Angles().y;
}

// Keeps the pitch and sets the roll to zero.
void CameraTarget::SetYaw(float degrees) {
    GetTransform().SetAngles({GetTransform().Angles().x, degrees, 0});
}

}  // namespace Velmora
