/*
 * Keeps colliders registered with the Space while they are enabled and gives their shape in the
 * world. The derived classes supply a local solid, and GetSolid places it by the object's
 * transform and keeps the result. Setters of a shape only mark it as outdated; the work is done
 * when somebody next asks.
 */
#include "engine/space/collider.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/space/space.h"

namespace Velmora {

void Collider::OnEnabled() {
    Application::Current().Get<Space>().Add(*this);
}

void Collider::OnDisabled() {
    if (space) space->Remove(*this);
}

void Collider::SetTrigger(bool newIsTrigger) {
    if (isTrigger == newIsTrigger) return;
    // Remove looks at the kind to find the right list and clears the space, so the pointer is kept
    // here and the kind changes between the two calls.
    Space* const current = space;
    if (current) current->Remove(*this);
    isTrigger = newIsTrigger;
    if (current) current->Add(*this);
}

const Solid& Collider::GetSolid() const {
    const Transform& transform = GetTransform();
    // Two things make the kept solid stale: a changed shape, marked by Reshape, and a moved
    // object, seen by its version.
    if (!isOutdated && placement == transform.Version()) return solid;
    isOutdated = false;
    placement = transform.Version();
    // The Space compares this number with the one it saw last, so it must rise whenever solid or
    // bounds are computed anew.
    ++revision;

    const Solid local = LocalSolid();
    // Mirrored objects have negative scales, which would turn the extents inside out.
    const Vector3 scale = glm::abs(transform.WorldScale());
    solid.center = transform.PointToWorld(local.center);
    solid.rotation = transform.Rotation();
    solid.extents = local.extents * scale;
    // With scales of 2, 1 and 3, a radius of 0.5 becomes 1.5.
    solid.radius = local.radius * std::max({scale.x, scale.y, scale.z});
    bounds = solid.GetBounds();
    return solid;
}

void Collider::Describe(Description& collider) {
    collider.Add("isTrigger", &Collider::IsTrigger, &Collider::SetTrigger);
}

void BoxCollider::SetCenter(const Vector3& value) {
    center = value;
    Reshape();
}
void BoxCollider::SetSize(const Vector3& value) {
    size = value;
    Reshape();
}
Solid BoxCollider::LocalSolid() const {
    return {.center = center, .extents = glm::abs(size) * 0.5f};
}
void BoxCollider::Describe(Description& collider) {
    Collider::Describe(collider);
    // Goes through the setters, so that a described value marks the shape as outdated as well.
    collider.Add("center", &BoxCollider::Center, &BoxCollider::SetCenter);
    collider.Add("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void SphereCollider::SetCenter(const Vector3& value) {
    center = value;
    Reshape();
}
void SphereCollider::SetRadius(float value) {
    radius = value;
    Reshape();
}
Solid SphereCollider::LocalSolid() const {
    return {.center = center, .radius = radius};
}
void SphereCollider::Describe(Description& collider) {
    Collider::Describe(collider);
    collider.Add("center", &SphereCollider::Center, &SphereCollider::SetCenter);
    collider.Add("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void CapsuleCollider::SetCenter(const Vector3& value) {
    center = value;
    Reshape();
}
void CapsuleCollider::SetRadius(float value) {
    radius = value;
    Reshape();
}
void CapsuleCollider::SetHeight(float value) {
    height = value;
    Reshape();
}
Solid CapsuleCollider::LocalSolid() const {
    // The extent is half the line between the round ends: height 2 and radius 0.5 give 0.5. A
    // height below twice the radius leaves a sphere.
    return {.center = center, .extents = {0, std::max(0.0f, height / 2 - radius), 0}, .radius = radius};
}
void CapsuleCollider::Describe(Description& collider) {
    Collider::Describe(collider);
    collider.Add("center", &CapsuleCollider::Center, &CapsuleCollider::SetCenter);
    collider.Add("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius);
    collider.Add("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight);
}

}  // namespace Velmora
