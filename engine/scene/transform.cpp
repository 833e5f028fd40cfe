/*
 * Keeps an object's placement relative to its parent and works out world values from it. World
 * setters convert to local values and go through the local setters, which store the value, call
 * Touch and then tell the object of the move. Touch marks the matrices of the object and
 * everything below it as outdated; LocalToWorld rebuilds such a matrix when it is next asked for.
 */
#include "engine/scene/transform.h"

#include "engine/scene/scene_object.h"

namespace Velmora {

const Transform* Transform::Parent() const {
    const SceneObject* parent = object.Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

void Transform::Touch() {
    // Not cut short at parts already outdated: every part's version has to rise.
    outdated = true;
    ++version;
    for (int i = 0; i < object.ChildCount(); ++i) object.Child(i).GetTransform().Touch();
}

Vector3 Transform::LocalAngles() const {
    return ToEuler(localRotation);
}

void Transform::SetLocalPosition(const Vector3& position) {
    if (position == localPosition) return;
    localPosition = position;
    // Comes before TellOfMove, so that whoever is told already reads the new placement.
    Touch();
    object.TellOfMove();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    if (rotation == localRotation) return;
    localRotation = rotation;
    Touch();
    object.TellOfMove();
}

void Transform::SetLocalScale(const Vector3& scale) {
    if (scale == localScale) return;
    localScale = scale;
    Touch();
    object.TellOfMove();
}

void Transform::SetLocalAngles(const Vector3& degrees) {
    SetLocalRotation(FromEuler(degrees));
}

Quaternion Transform::Rotation() const {
    const Transform* parent = Parent();
    return parent ? parent->Rotation() * localRotation : localRotation;
}

Vector3 Transform::WorldScale() const {
    const Transform* parent = Parent();
    return parent ? parent->WorldScale() * localScale : localScale;
}

Vector3 Transform::Angles() const {
    return ToEuler(Rotation());
}

void Transform::SetPosition(const Vector3& position) {
    const Transform* parent = Parent();
    // With a parent at (10, 0, 0), unturned and unscaled, a world position of (12, 0, 0) is stored
    // as (2, 0, 0).
    SetLocalPosition(parent ? parent->PointToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    const Transform* parent = Parent();
    // World rotation is parent times local, so the parent's inverse goes on the left.
    SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * rotation : rotation);
}

void Transform::SetAngles(const Vector3& degrees) {
    SetRotation(FromEuler(degrees));
}

void Transform::LookAt(const Vector3& target, const Vector3& up) {
    SetRotation(LookRotation(target - Position(), up));
}

void Transform::Turn(const Vector3& degrees) {
    // Normalizing keeps rounding errors from adding up over many turns.
    SetLocalRotation(glm::normalize(localRotation * FromEuler(degrees)));
}

Matrix4 Transform::LocalMatrix() const {
    Matrix4 local = glm::mat4_cast(localRotation);
    // The columns are the axes, so scale applies before rotation: with an x scale of 2 and
    // position (5, 0, 0), unturned, the point (1, 0, 0) lands at (7, 0, 0).
    local[0] *= localScale.x;
    local[1] *= localScale.y;
    local[2] *= localScale.z;
    local[3] = Vector4(localPosition, 1);
    return local;
}

const Matrix4& Transform::LocalToWorld() const {
    if (outdated) {
        const Transform* parent = Parent();
        localToWorld = parent ? parent->LocalToWorld() * LocalMatrix() : LocalMatrix();
        outdated = false;
    }
    return localToWorld;
}

Matrix4 Transform::WorldToLocal() const {
    return glm::inverse(LocalToWorld());
}
Vector3 Transform::PointToWorld(const Vector3& local) const {
    return Vector3(LocalToWorld() * Vector4(local, 1));
}
Vector3 Transform::PointToLocal(const Vector3& world) const {
    return Vector3(WorldToLocal() * Vector4(world, 1));
}
Vector3 Transform::VectorToWorld(const Vector3& local) const {
    // The 0 in w drops the translation, which the 1 in PointToWorld keeps.
    return Vector3(LocalToWorld() * Vector4(local, 0));
}
Vector3 Transform::VectorToLocal(const Vector3& world) const {
    return Vector3(WorldToLocal() * Vector4(world, 0));
}

}  // namespace Velmora
