/*
 * Carries its object along a curve to a destination, tells listeners on arrival, and then hides or
 * destroys it. Init resets the state for a flight; another origin and then the destination have to
 * be set after it, in that order. OnLateUpdate goes through the phases: the delay, Move until the
 * goal is reached, Arrive once, and a grace period before ForceStop.
 */
#include "ui/flights/flying_prop_visual.h"

#include <cmath>

#include "engine/app/application.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/trail_renderer.h"
#include "engine/maths/random.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "ui/flights/flight_effects.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void FlyingPropVisual::Describe(Description& prop) {
    using Self = FlyingPropVisual;
    prop.Add<&Self::accelerationFactor>();
    prop.AddOptional<&Self::trailRenderer, &Self::bouncingImage>();
    prop.Add<&Self::delay, &Self::maxDuration, &Self::autoDestroy>();
}

void FlyingPropVisual::Init() {
    destinationReachedCalled = isOnGoal = false;
    delayTimer = delay;
    elapsedTime = 0;
    graceTimer = GRACE_PERIOD;
    originPosition = Object().GetRect()->AnchoredPosition();
    for (const auto& particles : Object().GetAllBelow<ParticleSystem>()) {
        particles->Stop();
        particles->Play();
    }
}

void FlyingPropVisual::ForceStop() {
    if (autoDestroy)
        Object().Destroy();
    else
        Object().SetActive(false);
}

void FlyingPropVisual::MoveToOrigin() {
    Object().GetRect()->SetAnchoredPosition(originPosition);
    // Otherwise the trail would draw a streak from the old place to the new one.
    if (trailRenderer) trailRenderer->Clear();
}

void FlyingPropVisual::SetDestination(const UiRect& target) {
    SetDestination(ViewManager::Instance().GetRectTransformUiPosition(target));
}

void FlyingPropVisual::SetDestination(const Vector2& position) {
    destinationPosition = position;
    const Vector2 way = destinationPosition - originPosition;
    // Perpendicular to the way and as long as it: (3, 4) gives (4, -3). The push is thus a share
    // of the distance.
    Vector2 side(way.y, -way.x);
    // The curve bulges towards the middle of the screen, so that it never leaves it.
    if (side.x * originPosition.x + side.y * originPosition.y > 0) side = -side;
    const float push = SharedRandom().Range(BEZIER_CURVE_REFERENCE_RELATIVE_OFFSET0,
                                            BEZIER_CURVE_REFERENCE_RELATIVE_OFFSET1);
    bezierCurveReferencePoint = originPosition + way * 0.5f + side * push;
    // The time to cover the distance from rest at a constant acceleration: 200 units at 100 take
    // sqrt(4) = 2 s.
    flyingDuration = std::sqrt(2 * std::hypot(way.x, way.y) / accelerationFactor);
}

void FlyingPropVisual::SetImage(const Sprite& sprite) {
    Object().GetBelow<Image>(Include::Inactive)->SetSprite(sprite);
}

void FlyingPropVisual::SetTrailMaterial(std::shared_ptr<Material> material) {
    if (trailRenderer) trailRenderer->material = std::move(material);
}

void FlyingPropVisual::SetScaleChange(float ending) {
    SetScaleChange(GetTransform().LocalScale(), ending);
}

void FlyingPropVisual::SetScaleChange(const Vector3& starting, float ending) {
    startingScale = starting;
    endingScale = Vector3(ending);
    changeScale = true;
}

void FlyingPropVisual::ResetScale() {
    GetTransform().SetLocalScale(startingScale);
}

void FlyingPropVisual::OnLateUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    delayTimer -= seconds;
    if (delayTimer > 0) return;
    if (!isOnGoal) Move();
    elapsedTime += seconds;
    // Running out of time ends the flight without Arrive, so maxDuration has to exceed the flying
    // time if listeners are to hear of it. The delay is not counted.
    if (elapsedTime >= maxDuration) return ForceStop();
    if (!isOnGoal) return;
    graceTimer -= seconds;
    // The flag is set before the call, as a listener may call Init, which clears it and refills
    // graceTimer. Set afterwards, it would silence the next flight's arrival.
    if (!std::exchange(destinationReachedCalled, true)) Arrive();  // which may start the next flight
    if (graceTimer <= 0) ForceStop();
}

void FlyingPropVisual::Move() {
    const float done = flyingDuration > 0 ? std::min(elapsedTime / flyingDuration, 1.0f) : 1;
    const auto between = [done](const auto& from, const auto& to) { return from + (to - from) * done; };
    // A quadratic Bezier curve by repeated interpolation: halfway, x values of 0, 100 and 100 give
    // 50 and 100, and so 75.
    const Vector2 position = between(between(originPosition, bezierCurveReferencePoint),
                                     between(bezierCurveReferencePoint, destinationPosition));
    Object().GetRect()->SetAnchoredPosition(position);
    if (changeScale) GetTransform().SetLocalScale(between(startingScale, endingScale));
    const Vector2 left = destinationPosition - position;
    isOnGoal = std::hypot(left.x, left.y) <= MINIMUM_DISTANCE_TO_DESTINATION;
}

void FlyingPropVisual::Arrive() {
    // Comes before the listeners, since one of them may start a flight to another counter and
    // change bouncingImage.
    if (bouncingImage) bouncingImage->InitiateBounce();
    onDestinationReached();
    onDestinationReachedRewardCallback(rewardType);
}

}  // namespace Velmora
