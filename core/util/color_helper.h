#pragma once

#include <cstdint>

#include "engine/base/type.h"
#include "engine/maths/color.h"

// Colours for developer screens and logs. A hue runs once around the colour wheel from 0 to 1: red, green at
// a third, blue at two thirds.
namespace Velmora::ColorHelper {

float DegreeToHue(float degree);  // from -2880 degrees upward
Color DegreeToColor(float degree);
float IndexToHue(int index, int count);  // spreads so many things over the wheel
Color IndexToColor(int index, int count);
float HashCodeToHue(std::int32_t hashCode, std::uint8_t offset);
Color HashCodeToColor(std::int32_t hashCode, std::uint8_t offset);
// A type keeps its colour for the run.
float TypeToHue(const Type& type, std::uint8_t offset);
Color TypeToColor(const Type& type, std::uint8_t offset);

Color OppositeColor(const Color& color);  // fully opaque
Color Alpha(const Color& color, float alpha);
Color Lighten(const Color& color, float factor);  // keeps the opacity

// Shades for developer screens. ToDark goes from black to the full colour, ToLight on from there to white.

namespace red {
inline constexpr Color pastel{1, 0.412f, 0.38f}, pastelDark{0.5f, 0.206f, 0.19f};
constexpr Color ToDark(float p) {
    return {p, 0, 0};
}
constexpr Color ToLight(float p, float red = 1) {
    return {red, p, p};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace red

namespace green {
inline constexpr Color pastel{0.467f, 0.867f, 0.467f}, pastelDark{0.2335f, 0.4335f, 0.2335f};
constexpr Color ToDark(float p) {
    return {0, p, 0};
}
constexpr Color ToLight(float p, float green = 1) {
    return {p, green, p};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace green

namespace blue {
inline constexpr Color pastel{0.682f, 0.776f, 0.812f}, pastelDark{0.341f, 0.388f, 0.406f};
constexpr Color ToDark(float p) {
    return {0, 0, p};
}
constexpr Color ToLight(float p, float blue = 1) {
    return {p, p, blue};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace blue

namespace grey {
constexpr Color ToDark(float p) {
    return {p, p, p};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
}  // namespace grey

namespace cyan {
constexpr Color ToDark(float p) {
    return {0, p, p};
}
constexpr Color ToLight(float p) {
    return {p, 1, 1};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace cyan

namespace magenta {
constexpr Color ToDark(float p) {
    return {p, 0, p};
}
constexpr Color ToLight(float p) {
    return {1, p, 1};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace magenta

namespace yellow {
constexpr Color ToDark(float p) {
    return {p, 0.92f * p, 0};
}
constexpr Color ToLight(float p) {
    return {1, 0.92f, p};
}
inline constexpr Color dark25 = ToDark(0.25f), dark50 = ToDark(0.5f), dark75 = ToDark(0.75f);
inline constexpr Color light25 = ToLight(0.25f), light50 = ToLight(0.5f), light75 = ToLight(0.75f);
}  // namespace yellow

namespace editor {
inline constexpr Color backgroundDark{20 / 255.0f, 20 / 255.0f, 20 / 255.0f};
inline constexpr Color background{56 / 255.0f, 56 / 255.0f, 56 / 255.0f};
inline constexpr Color selection{51 / 255.0f, 79 / 255.0f, 209 / 255.0f};
inline constexpr Color text{180 / 255.0f, 180 / 255.0f, 180 / 255.0f};
}  // namespace editor

}  // namespace Velmora::ColorHelper
