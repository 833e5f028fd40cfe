#include "engine/animation/ease.h"

#include <cmath>
#include <numbers>

namespace Velmora {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// The slow starts; the other two forms of a kind are its mirror images.
float Sine(float t) {
    return 1 - std::cos(t * Pi / 2);
}
float Quad(float t) {
    return t * t;
}
float Cubic(float t) {
    return t * t * t;
}
float Quart(float t) {
    return t * t * t * t;
}
float Quint(float t) {
    return t * t * t * t * t;
}
float Expo(float t) {
    return std::exp2(10 * (t - 1));
}
float Circ(float t) {
    return 1 - std::sqrt(1 - t * t);
}
float Back(float t) {
    constexpr float pull = 1.70158f;  // swings back by a tenth of the way
    return t * t * ((pull + 1) * t - pull);
}
float Elastic(float t) {
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
}
float Bounce(float t) {
    // Four arcs of a ball that loses three quarters of its height each time, seen backwards.
    constexpr float width = 2.75f;
    const float s = (1 - t) * width;
    if (s < 1) return 1 - s * s;
    if (s < 2) return 1 - ((s - 1.5f) * (s - 1.5f) + 0.75f);
    if (s < 2.5f) return 1 - ((s - 2.25f) * (s - 2.25f) + 0.9375f);
    return 1 - ((s - 2.625f) * (s - 2.625f) + 0.984375f);
}

using Start = float (*)(float);
constexpr Start Starts[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce};

}  // namespace

float EasedByKind(Ease ease, float time) {
    const int index = static_cast<int>(ease) - 1;
    const Start start = Starts[index / 3];
    switch (index % 3) {
        case 0:
            return start(time);
        case 1:
            return 1 - start(1 - time);
        default:
            return time < 0.5f ? start(2 * time) / 2 : 1 - start(2 - 2 * time) / 2;
    }
}

}  // namespace Velmora
