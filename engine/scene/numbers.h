/*
 * Takes values apart into floats and puts them together again, so that numbers, vectors and colors
 * can be animated alike. The type picks the specialization; Get and Set then expect an array with
 * room for count floats. The general template has neither of them, so code for any type has to
 * test count first.
 */
#pragma once

#include <type_traits>

#include "engine/maths/color.h"
#include "engine/maths/rounding.h"
#include "engine/maths/vector.h"

namespace Velmora {

// Values that consist of numbers, and so can be animated: how many, and taking them apart. Other kinds of
// values have a count of 0.
template <class T>
struct Numbers {
    static constexpr int count = 0;
};

template <class T>
    requires std::is_arithmetic_v<T>
struct Numbers<T> {
    static constexpr int count = 1;
    static void Get(const T& value, float* numbers) { numbers[0] = static_cast<float>(value); }
    static void Set(T& value, const float* numbers) {
        // Values between two keys are fractions: a bool turns true from 0.5 on, so 0.49 gives
        // false, and whole numbers go through Round.
        if constexpr (std::is_same_v<T, bool>)
            value = numbers[0] >= 0.5f;
        else if constexpr (std::is_integral_v<T>)
            value = Round<T>(numbers[0]);
        else
            value = numbers[0];
    }
};

template <int Size>
struct Numbers<glm::vec<Size, float>> {
    static constexpr int count = Size;
    static void Get(const glm::vec<Size, float>& value, float* numbers) {
        for (int i = 0; i < Size; ++i) numbers[i] = value[i];
    }
    static void Set(glm::vec<Size, float>& value, const float* numbers) {
        for (int i = 0; i < Size; ++i) value[i] = numbers[i];
    }
};

template <>
struct Numbers<Color> {
    static constexpr int count = 4;
    static void Get(const Color& value, float* numbers) {
        numbers[0] = value.r, numbers[1] = value.g, numbers[2] = value.b, numbers[3] = value.a;
    }
    static void Set(Color& value, const float* numbers) {
        value = {numbers[0], numbers[1], numbers[2], numbers[3]};
    }
};

}  // namespace Velmora
