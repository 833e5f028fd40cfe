#pragma once

#include <algorithm>
#include <concepts>

#include "core/util/math_utils.h"
#include "engine/app/application.h"

namespace Velmora {

// Follows a goal smoothly at any frame rate, each component for itself:
//
//   FloatSpring frameTime(0.3f, 1000, 1 / 30.0f);  // half of the way in 0.3 s, reckoned in milliseconds
//   frameTime.Update(measured);
//   Show(frameTime.Position());
template <class T>
class StableSpring {
public:
    T halfLife;  // seconds; may change between updates

    StableSpring(const T& halfLife, const T& scale, const T& position)
        : halfLife(halfLife), scale(scale), position(position), velocity(0) {
        for (int i = 0; i < Size(); i++) At(this->scale, i) = std::max(At(this->scale, i), 0.001f);
    }
    StableSpring(const T& halfLife, const T& position) : StableSpring(halfLife, T(1), position) {}
    StableSpring(float halfLife, const T& position)
        requires(!std::same_as<T, float>)
        : StableSpring(T(halfLife), T(1), position) {}
    StableSpring(float halfLife, float scale, const T& position)
        requires(!std::same_as<T, float>)
        : StableSpring(T(halfLife), T(scale), position) {}

    // The factor between the position and the units in which the spring reckons.
    const T& Scale() const { return scale; }
    const T& Position() const { return position; }
    const T& Velocity() const { return velocity; }  // in scaled units

    void Update(const T& goal) {
        Update(goal, static_cast<float>(Application::Current().GetClock().DeltaTime()));
    }
    void Update(T goal, float deltaTime) {
        for (int i = 0; i < Size(); i++) {
            const float factor = At(scale, i);
            float scaled = At(position, i) * factor;
            MathUtils::SpringUpdate(scaled, At(velocity, i), At(goal, i) * factor, At(halfLife, i),
                                    deltaTime);
            At(position, i) = scaled / factor;
        }
    }

private:
    static constexpr int Size() { return sizeof(T) / sizeof(float); }
    static float& At(T& value, int i) {
        if constexpr (std::same_as<T, float>) {
            return value;
        } else {
            return value[i];
        }
    }

    T scale;
    T position;
    T velocity;
};

using FloatSpring = StableSpring<float>;
using Vector2Spring = StableSpring<Vector2>;
using Vector3Spring = StableSpring<Vector3>;
using Vector4Spring = StableSpring<Vector4>;

}  // namespace Velmora
