#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace Velmora {

// Space is left-handed: x right, y up, z forward. Angles are in degrees wherever a person sees them.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Vector2Int = glm::ivec2;
using Vector3Int = glm::ivec3;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

inline constexpr Vector3 Up{0, 1, 0};
inline constexpr Vector3 Right{1, 0, 0};
inline constexpr Vector3 Forward{0, 0, 1};
inline constexpr Quaternion NoRotation{1, 0, 0, 0};

// The one order of angles in the game: first around z, then x, then y. Positive yaw (y) turns clockwise seen
// from above.
Quaternion FromEuler(const Vector3& degrees);
Vector3 ToEuler(const Quaternion& rotation);  // each angle in [0, 360)

// The rotation that looks along a direction with its head towards up.
Quaternion LookRotation(const Vector3& direction, const Vector3& up = Up);

// Equal but for rounding errors.
inline bool AlmostEqual(const Vector3& a, const Vector3& b) {
    const Vector3 difference = a - b;
    return glm::dot(difference, difference) < 1e-10f;
}

}  // namespace Velmora
