#pragma once

#include <cstdint>
#include <string>

#include "engine/maths/vector.h"

namespace Velmora {

namespace MathUtils {

// Moves a value towards a target, alike at any frame rate: at 60 frames a second each covers coefficient/60
// of what is left. Without a time the current frame's is taken.
float Damp(float current, float target, float coefficient);
float Damp(float current, float target, float coefficient, float deltaTime);
Vector2 Damp(const Vector2& current, const Vector2& target, float coefficient);
Vector2 Damp(const Vector2& current, const Vector2& target, float coefficient, float deltaTime);
Vector3 Damp(const Vector3& current, const Vector3& target, float coefficient);
Vector3 Damp(const Vector3& current, const Vector3& target, float coefficient, float deltaTime);

// The maximum wins when the minimum lies above it.
double Clamp(double value, double min, double max);
std::uint64_t Clamp(std::uint64_t value, std::uint64_t min, std::uint64_t max);

// To so many decimals, halves to the even digit. Below 1 decimal it rounds to a whole number.
double Round(double value, int decimals);
float Round(float value, int decimals);

// One step of a spring that comes to rest at its goal without swinging; half of the way takes about halfLife
// seconds. Stable for any time step.
void SpringUpdate(float& position, float& velocity, float goal, float halfLife, float deltaTime);

// Of two equal values the second.
template <class T>
T Max(const T& first, const T& second) {
    return second < first ? first : second;
}
template <class T>
T Min(const T& first, const T& second) {
    return first < second ? first : second;
}

}  // namespace MathUtils

int ToPercent(float share);  // 0.375 is 38: halves go to the even number

// The lowest bits of a value as text, the highest of them first.
std::string ToBinary(std::uint32_t value, int size);

}  // namespace Velmora
