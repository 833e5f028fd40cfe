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

}  // namespace Velmora::ColorHelper
