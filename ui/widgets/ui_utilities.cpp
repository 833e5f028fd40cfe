/*
 * Turns objects to the camera or around an axis, and holds two helpers for rects and depth. The
 * billboard takes its pose from the main camera at each late update, while Rotate adds a small
 * turn at each update.
 */
#include "ui/widgets/ui_utilities.h"

#include "engine/rendering/camera.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void UIBillboard::RenderAsBillboard() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Transform& eye = camera->GetTransform();
    Transform& own = GetTransform();
    own.SetRotation(eye.Rotation());
    // Uses the depth along the view, not the straight distance, because perspective shrinks things
    // by depth: at a depth of 10, a scale of 0.0005 becomes 0.005.
    if (autoScale) own.SetLocalScale(scale * glm::dot(own.Position() - eye.Position(), eye.GetForward()));
    if (nearness > 0) {
        // Measured from the parent, not from its own place, or it would creep closer to the camera
        // with every frame. At a nearness of 0.25 it has three quarters of the distance left and
        // gets a scale of 0.75, which replaces the one set above. It needs a parent.
        own.SetPosition(glm::mix(Object().Parent()->GetTransform().Position(), eye.Position(), nearness));
        own.SetLocalScale(Vector3(1 - nearness));
    }
}

void UIBillboard::Describe(Description& billboard) {
    using Self = UIBillboard;
    billboard.Add<&Self::autoScale, &Self::scale, &Self::nearness>();
}

void Rotate::OnUpdate() {
    // An axis of length 0 can't be normalized and would spoil the rotation with NaN.
    if (axis == Vector3(0)) return;
    const auto degrees = static_cast<float>(angle * Application::Current().GetClock().DeltaTime());
    const Quaternion turn = glm::angleAxis(glm::radians(degrees), glm::normalize(axis));
    Transform& own = GetTransform();
    // The side of the product decides the space: on the right the turn is about the object's own
    // axis, on the left about the world's. Normalizing keeps rounding errors from adding up over
    // the frames.
    if (space == TurnSpace::Self)
        own.SetLocalRotation(glm::normalize(own.LocalRotation() * turn));
    else
        own.SetRotation(glm::normalize(turn * own.Rotation()));
}

void Rotate::Describe(Description& rotate) {
    using Self = Rotate;
    rotate.Add<&Self::axis, &Self::angle, &Self::space>();
}

bool RectTransformExtensions::IsScreenPointInsideRectTransform(const UiRect& rect, const Vector2& screenPoint,
                                                               const Ref<Camera>& camera) {
    Vector2 local{0, 0};
    rect.ScreenToLocal(screenPoint, camera, local);
    return rect.LocalRect().Contains(local);
}

void RectTransformExtensions::AdjustDepth(Transform& transform, float depth) {
    // Only z changes; x and y are kept.
    transform.SetLocalPosition({Vector2(transform.LocalPosition()), depth});
}

}  // namespace Velmora
