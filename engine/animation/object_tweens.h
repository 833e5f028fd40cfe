#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// The usual movements of scene objects, on the current application's tweens. Those of one axis leave the
// other two alone, so that several can run side by side. Properties of components are as short:
//
//     GetTweens().To(group, &Group::Opacity, &Group::SetOpacity, 0.0f, 0.3f);

enum class Axis { X, Y, Z };

Tween MoveTo(SceneObject& object, const Vector3& worldPosition, float seconds);
Tween MoveTo(SceneObject& object, Axis axis, float worldPosition, float seconds);
Tween MoveLocallyTo(SceneObject& object, const Vector3& position, float seconds);
Tween MoveLocallyTo(SceneObject& object, Axis axis, float position, float seconds);
Tween ScaleTo(SceneObject& object, const Vector3& scale, float seconds);
Tween ScaleTo(SceneObject& object, Axis axis, float scale, float seconds);
Tween TurnTo(SceneObject& object, const Quaternion& worldRotation, float seconds);
Tween TurnLocallyTo(SceneObject& object, const Quaternion& rotation, float seconds);  // the shorter way
Tween PunchScale(SceneObject& object, const Vector3& by, float seconds, int vibrations = 10,
                 float elasticity = 1);
Tween ShakePosition(SceneObject& object, const Vector3& strength, float seconds, int vibrations = 10);
Tween ShakeRotation(SceneObject& object, const Vector3& degrees, float seconds, int vibrations = 10);

}  // namespace Velmora
