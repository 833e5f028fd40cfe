#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Velmora {

// Red, green, blue and opacity from 0 to 1; not premultiplied, in the colour space of the screen.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color FromHex(std::uint32_t rgb, float a = 1) {
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, a};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Color operator*(const Color& x, const Color& y) {
        return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
    }
    friend constexpr Color Lerp(const Color& x, const Color& y, float t) {
        return {x.r + (y.r - x.r) * t, x.g + (y.g - x.g) * t, x.b + (y.b - x.b) * t, x.a + (y.a - x.a) * t};
    }
    constexpr bool operator==(const Color&) const = default;
};

// Hue, saturation and value, each from 0 to 1; hue 0 is red, 1/3 green, 2/3 blue.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};
// "#RRGGBB" or "#RRGGBBAA".
std::optional<Color> ParseColor(std::string_view text);
Color ColorFromHsv(const Hsv& hsv);
Hsv HsvFromColor(const Color& color);

inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Clear{0, 0, 0, 0};

}  // namespace Velmora
