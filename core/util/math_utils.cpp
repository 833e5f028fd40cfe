/*
 * Moves values smoothly towards a target, and limits, rounds and writes numbers. The damping
 * functions share one formula for the part of the way to go, and those without a time step take it
 * from the clock of the current application. SpringUpdate instead keeps its state in the caller's
 * position and velocity, which must be passed in again at each step.
 */
#include "core/util/math_utils.h"

#include <algorithm>
#include <cmath>

#include "engine/app/application.h"
#include "engine/base/error.h"
#include "engine/maths/rounding.h"

namespace Velmora {

namespace MathUtils {

namespace {

float FrameTime() {
    return static_cast<float>(Application::Current().GetClock().DeltaTime());
}

float DampedShare(float coefficient, float deltaTime) {
    // The coefficient is 60 times the share covered in a sixtieth of a second: 6 leaves 0.9 after
    // one such step. Raising what a second leaves to the elapsed time makes two short steps equal
    // a long one, as 0.9 * 0.9 = 0.81.
    const float leftAfterSecond = std::pow(1 - coefficient / 60, 60.0f);
    return std::clamp(1 - std::pow(leftAfterSecond, deltaTime), 0.0f, 1.0f);
}

}  // namespace

float Damp(float current, float target, float coefficient, float deltaTime) {
    return current + (target - current) * DampedShare(coefficient, deltaTime);
}
Vector2 Damp(const Vector2& current, const Vector2& target, float coefficient, float deltaTime) {
    return current + (target - current) * DampedShare(coefficient, deltaTime);
}
Vector3 Damp(const Vector3& current, const Vector3& target, float coefficient, float deltaTime) {
    return current + (target - current) * DampedShare(coefficient, deltaTime);
}

float Damp(float current, float target, float coefficient) {
    return Damp(current, target, coefficient, FrameTime());
}
Vector2 Damp(const Vector2& current, const Vector2& target, float coefficient) {
    return Damp(current, target, coefficient, FrameTime());
}
Vector3 Damp(const Vector3& current, const Vector3& target, float coefficient) {
    return Damp(current, target, coefficient, FrameTime());
}

double Clamp(double value, double min, double max) {
    // A bound that is NaN would otherwise drop out unnoticed, as comparisons with it are false.
    if (std::isnan(value) || std::isnan(min) || std::isnan(max)) return std::nan("");
    return std::min(std::max(value, min), max);
}
std::uint64_t Clamp(std::uint64_t value, std::uint64_t min, std::uint64_t max) {
    return std::min(std::max(value, min), max);
}

double Round(double value, int decimals) {
    const double power = decimals >= 1 ? std::pow(10.0, decimals) : 1;
    // In the default rounding mode halves go to the even neighbour: 0.125 to two decimals is 12.5,
    // then 12, thus 0.12. Negative decimals count as 0.
    return std::nearbyint(value * power) / power;
}
float Round(float value, int decimals) {
    return static_cast<float>(Round(static_cast<double>(value), decimals));
}

void SpringUpdate(float& position, float& velocity, float goal, float halfLife, float deltaTime) {
    constexpr float fourLn2 = 2.7725887f;
    // The small addition keeps a half-life of 0 from dividing by zero.
    const float damping = fourLn2 / (halfLife + 1e-5f) * 0.5f;
    // Distance and pull are taken before position and velocity are overwritten, as both results
    // need the old state.
    const float distance = position - goal;
    const float pull = velocity + distance * damping;
    const float x = damping * deltaTime;
    // For x = 1 this is 1 / 2.715 = 0.3683, against 0.3679.
    const float decay = 1 / (x + 1 + 0.48f * x * x + 0.235f * x * x * x);  // close to e^-x, and much quicker
    position = decay * (distance + pull * deltaTime) + goal;
    velocity = decay * (velocity - pull * damping * deltaTime);
}

}  // namespace MathUtils

int ToPercent(float share) {
    return Round<int>(static_cast<double>(share * 100));
}

std::string ToBinary(std::uint32_t value, int size) {
    if (size < 0) throw ArgumentError("A text can't have a negative length");
    std::string text;
    // Writes the highest place first, so 5 in four places is "0101". The mask keeps the shift
    // below 32, beyond which it would be undefined, so longer texts repeat the bits.
    for (int bit = size - 1; bit >= 0; bit--) text += (value >> (bit & 31) & 1) ? '1' : '0';
    return text;
}

}  // namespace Velmora
