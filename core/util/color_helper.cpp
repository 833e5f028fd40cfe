/*
 * Turns angles, indices, hash codes and types into hues, where 1 is a full turn, and those into
 * fully saturated colours; the ways to a hue lead through DegreeToHue.
 */
#include "core/util/color_helper.h"

#include <cmath>

namespace Velmora::ColorHelper {

namespace {

constexpr int FullTurn = 360;

Color ColorOfHue(float hue) {
    return ColorFromHsv({hue, 1, 1});
}

}  // namespace

float DegreeToHue(float degree) {
    // Eight turns are added because fmod keeps the sign: -90 becomes 2790, leaves 270 and gives
    // 0.75. Below -2880 the hue would be negative.
    return std::fmod(FullTurn * 8 + degree, static_cast<float>(FullTurn)) / FullTurn;
}
Color DegreeToColor(float degree) {
    return ColorOfHue(DegreeToHue(degree));
}

float IndexToHue(int index, int count) {
    // The count is tested before % would divide by it. Index 5 of 4 wraps to 1 and gives 0.25.
    return count == 0 ? 0
                      : DegreeToHue(static_cast<float>(index % count) / static_cast<float>(count) * FullTurn);
}
Color IndexToColor(int index, int count) {
    return ColorOfHue(IndexToHue(index, count));
}

float HashCodeToHue(std::int32_t hashCode, std::uint8_t offset) {
    // Widened first, since a 32-bit hash times the offset can exceed 32 bits; a negative remainder
    // is put right by DegreeToHue.
    return DegreeToHue(static_cast<float>(static_cast<std::int64_t>(hashCode) * offset % FullTurn));
}
Color HashCodeToColor(std::int32_t hashCode, std::uint8_t offset) {
    return ColorOfHue(HashCodeToHue(hashCode, offset));
}

float TypeToHue(const Type& type, std::uint8_t offset) {
    return HashCodeToHue(static_cast<std::int32_t>(type.Id()), offset);
}
Color TypeToColor(const Type& type, std::uint8_t offset) {
    return ColorOfHue(TypeToHue(type, offset));
}

Color OppositeColor(const Color& color) {
    Hsv hsv = HsvFromColor(color);
    // Half a turn on, wrapped: 0.7 becomes 0.2.
    hsv.hue = std::fmod(hsv.hue + 0.5f, 1.0f);
    return ColorFromHsv(hsv);
}

Color Alpha(const Color& color, float alpha) {
    return color.WithAlpha(alpha);
}
Color Lighten(const Color& color, float factor) {
    return {color.r * factor, color.g * factor, color.b * factor, color.a};
}

}  // namespace Velmora::ColorHelper
