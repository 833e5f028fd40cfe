/*
 * Sets arrows around a target and animates how they come and go. SetTarget chooses the state,
 * Enter restarts its clock, and OnLateUpdate follows the target and works out from the elapsed
 * time how far out and how large the arrows are.
 */
#include "world/placement/arrow_gizmo_controller.h"

#include "core/scene/transform_extensions.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void ArrowGizmoController::Describe(Description& gizmo) {
    using Self = ArrowGizmoController;
    gizmo.Add<&Self::arrowBlueprint, &Self::startupDuration, &Self::shutdownPositionMultiplier>();
}

void ArrowGizmoController::OnCreated() {
    for (int i = 0; i < ARROW_COUNT; ++i) {
        arrows[i] = &arrowBlueprint->Instantiate(&Object());
        // The arrows are turned by 0, 90, 180 and 270 degrees, and PlaceArrows reads this rotation
        // back to find each one's direction.
        arrows[i]->GetTransform().SetLocalAngles({0, 90 * i, 0});
    }
    PlaceArrows(0, 0);
}

void ArrowGizmoController::SetTarget(Ref<SceneObject> object, const Bounds& bounds) {
    const bool isShown = currentState == GizmoState::Startup || currentState == GizmoState::Alive;
    target = object;
    // Without a target the old bounds stay, as PlaceArrows still uses them during Shutdown.
    if (target) targetBounds = bounds;
    // A change of target while the arrows are shown doesn't start them again, but a target given
    // during Shutdown does.
    if (target && !isShown) Enter(GizmoState::Startup);
    if (!target && isShown) Enter(GizmoState::Shutdown);
}

void ArrowGizmoController::ShowArrows(bool show) {
    for (const Ref<SceneObject>& arrow : arrows) arrow->SetActive(show);
}

void ArrowGizmoController::Enter(GizmoState state) {
    currentState = state;
    timeInState = 0;
    Object().SetActive(state != GizmoState::Inactive);
}

void ArrowGizmoController::OnLateUpdate() {
    if (currentState == GizmoState::None) return Enter(GizmoState::Inactive);
    if (target) {
        const Transform& followed = target->GetTransform();
        GetTransform().SetPosition(followed.Position() + followed.Rotation() * targetBounds.center);
        GetTransform().SetRotation(followed.Rotation());
    }

    timeInState += static_cast<float>(Application::Current().GetClock().DeltaTime());
    // With a duration of 0 this is true at once, so the division below isn't reached.
    const bool isOver = timeInState >= startupDuration;
    const float left = isOver ? 0 : 1 - timeInState / startupDuration;
    // Quick at first and slow at the end: after half the time, left is 0.5 and eased is 0.75.
    const float eased = 1 - left * left;
    if (currentState == GizmoState::Startup) {
        PlaceArrows(eased, eased);
        if (isOver) Enter(GizmoState::Alive);
    } else if (currentState == GizmoState::Shutdown) {
        PlaceArrows(eased * shutdownPositionMultiplier, 1 - eased);
        if (isOver) Enter(GizmoState::Inactive);
    } else {
        PlaceArrows(1, 1);
    }
}

void ArrowGizmoController::PlaceArrows(float distanceShare, float scale) {
    for (const Ref<SceneObject>& arrow : arrows) {
        Transform& transform = arrow->GetTransform();
        // The product goes by component: with extents (2, 0, 3) and a share of 1, the arrows along
        // x stand 2 out and those along z 3 out.
        transform.SetLocalPosition(transform.LocalRotation() * Forward * targetBounds.extents *
                                   distanceShare);
        transform.SetLocalScale(Vector3(scale));
    }
}

}  // namespace Velmora
