/*
 * Builds tweens that change the transform of a scene object. The functions for moving, scaling and
 * turning pick a getter and a setter and hand them to Change for a whole value or to ChangeAxis
 * for one axis, while punches and shakes pass lambdas of their own. All of them go through
 * GetTweens, so they need a current application.
 */
#include "engine/animation/object_tweens.h"

#include "engine/animation/movement.h"

namespace Velmora {

namespace {

// std::invoke takes this free function in the same way as the member pointers used elsewhere, with
// the transform as its argument.
Vector3 WorldPosition(const Transform& transform) {
    return transform.Position();
}

// Moves what a transform answers and takes, or one axis of it.
template <class Get, class Set, class End>
Tween Change(SceneObject& object, Get get, Set set, const End& end, float seconds) {
    // The getter returns a value of End's plain type, so what a transform answers by reference is
    // copied here.
    return GetTweens().To(
        &object, [get](SceneObject& o) { return std::decay_t<End>(std::invoke(get, o.GetTransform())); },
        [set](SceneObject& o, const End& value) { std::invoke(set, o.GetTransform(), value); }, end, seconds);
}

template <class Get, class Set>
Tween ChangeAxis(SceneObject& object, Get get, Set set, Axis axis, float end, float seconds) {
    // Relies on Axis counting X, Y, Z from 0, in the order of a vector's components.
    const int index = static_cast<int>(axis);
    return GetTweens().To(
        &object, [=](SceneObject& o) { return Vector3(std::invoke(get, o.GetTransform()))[index]; },
        [=](SceneObject& o, float value) {
            // The whole vector is read anew at each write, so changes made to the other axes in
            // the meantime are kept. With (1, 2, 3) there now and 5 written to Y, it sets (1, 5,
            // 3).
            Vector3 all = std::invoke(get, o.GetTransform());
            all[index] = value;
            std::invoke(set, o.GetTransform(), all);
        },
        end, seconds);
}

}  // namespace

Tween MoveTo(SceneObject& object, const Vector3& position, float seconds) {
    return Change(object, &WorldPosition, &Transform::SetPosition, position, seconds);
}

// The axis is one of the world, so under a turned parent this can change more than one local
// coordinate.
Tween MoveTo(SceneObject& object, Axis axis, float position, float seconds) {
    return ChangeAxis(object, &WorldPosition, &Transform::SetPosition, axis, position, seconds);
}

Tween MoveLocallyTo(SceneObject& object, const Vector3& position, float seconds) {
    return Change(object, &Transform::LocalPosition, &Transform::SetLocalPosition, position, seconds);
}

Tween MoveLocallyTo(SceneObject& object, Axis axis, float position, float seconds) {
    return ChangeAxis(object, &Transform::LocalPosition, &Transform::SetLocalPosition, axis, position,
                      seconds);
}

Tween ScaleTo(SceneObject& object, const Vector3& scale, float seconds) {
    return Change(object, &Transform::LocalScale, &Transform::SetLocalScale, scale, seconds);
}

Tween ScaleTo(SceneObject& object, Axis axis, float scale, float seconds) {
    return ChangeAxis(object, &Transform::LocalScale, &Transform::SetLocalScale, axis, scale, seconds);
}

Tween TurnTo(SceneObject& object, const Quaternion& rotation, float seconds) {
    return Change(object, &Transform::Rotation, &Transform::SetRotation, rotation, seconds);
}

Tween TurnLocallyTo(SceneObject& object, const Quaternion& rotation, float seconds) {
    return Change(object, &Transform::LocalRotation, &Transform::SetLocalRotation, rotation, seconds);
}

// Writes the local scale, the same value as ScaleTo, so the two get in each other's way on one
// object.
Tween PunchScale(SceneObject& object, const Vector3& by, float seconds, int vibrations, float elasticity) {
    return GetTweens().Punch(
        &object, [](SceneObject& o) { return o.GetTransform().LocalScale(); },
        [](SceneObject& o, const Vector3& value) { o.GetTransform().SetLocalScale(value); }, by, seconds,
        vibrations, elasticity);
}

// Shakes the place within the parent, so a parent that moves still carries the object along.
Tween ShakePosition(SceneObject& object, const Vector3& strength, float seconds, int vibrations) {
    return GetTweens().Shake(
        &object, [](SceneObject& o) { return o.GetTransform().LocalPosition(); },
        [](SceneObject& o, const Vector3& value) { o.GetTransform().SetLocalPosition(value); }, strength,
        seconds, vibrations);
}

// Goes by the local angles, not by the quaternion that TurnLocallyTo uses, so that strength is a
// number of degrees for each axis.
Tween ShakeRotation(SceneObject& object, const Vector3& degrees, float seconds, int vibrations) {
    return GetTweens().Shake(
        &object, [](SceneObject& o) { return o.GetTransform().LocalAngles(); },
        [](SceneObject& o, const Vector3& value) { o.GetTransform().SetLocalAngles(value); }, degrees,
        seconds, vibrations);
}

}  // namespace Velmora
