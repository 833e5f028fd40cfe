/*
 * Converts between angles in degrees, quaternions and directions. ToEuler takes apart the same
 * product that FromEuler builds, so a change to the order of angles has to be made in both.
 */
#include "engine/maths/vector.h"

#include <cmath>

namespace Velmora {

Quaternion FromEuler(const Vector3& degrees) {
    const Vector3 angles = glm::radians(degrees);
    // The rightmost factor acts first.
    return glm::angleAxis(angles.y, Up) * glm::angleAxis(angles.x, Right) * glm::angleAxis(angles.z, Forward);
}

Vector3 ToEuler(const Quaternion& rotation) {
    const glm::mat3 m = glm::mat3_cast(rotation);  // m[column][row]
    // Rounding can push this slightly past 1, where asin would give NaN.
    const float sinPitch = glm::clamp(-m[2][1], -1.0f, 1.0f);
    Vector3 angles;
    angles.x = std::asin(sinPitch);
    if (std::abs(sinPitch) < 0.99999f) {
        angles.y = std::atan2(m[2][0], m[2][2]);
        angles.z = std::atan2(m[0][1], m[1][1]);
    } else {  // looking straight up or down: yaw and roll turn around the same axis
        angles.y = std::atan2(-m[0][2], m[0][0]);
        angles.z = 0;
    }
    angles = glm::degrees(angles);
    for (int i = 0; i < 3; ++i) {
        // Comes before the wrap, or a tiny negative angle would turn into almost 360 instead of 0.
        if (std::abs(angles[i]) < 1e-4f) angles[i] = 0;
        if (angles[i] < 0) angles[i] += 360;
    }
    return angles;
}

Quaternion LookRotation(const Vector3& direction, const Vector3& up) {
    // Too short to have a direction, and normalizing it could divide by zero.
    if (glm::dot(direction, direction) < 1e-12f) return NoRotation;
    const Vector3 forward = glm::normalize(direction);
    Vector3 right = glm::cross(up, forward);
    if (glm::dot(right, right) < 1e-12f) right = glm::cross(Forward, forward);  // up lies along the direction
    // Reached when the direction lies along Forward and up gave nothing either.
    if (glm::dot(right, right) < 1e-12f) right = Right;
    right = glm::normalize(right);
    // The columns are right, up and forward. The order in the cross product keeps this a pure
    // rotation; swapped, it would be a mirror image.
    return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

}  // namespace Velmora
