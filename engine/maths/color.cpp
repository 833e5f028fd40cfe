#include "engine/maths/color.h"

#include <algorithm>
#include <cmath>

namespace Velmora {

Color ColorFromHsv(const Hsv& hsv) {
    const auto channel = [&](float offset) {
        const float place = std::fmod(offset + hsv.hue * 6, 6.0f);
        return hsv.value * (1 - hsv.saturation * std::clamp(std::min(place, 4 - place), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1), 1};
}

Hsv HsvFromColor(const Color& color) {
    const float highest = std::max({color.r, color.g, color.b});
    const float range = highest - std::min({color.r, color.g, color.b});
    if (range <= 0) return {0, 0, highest};
    float hue;
    if (highest == color.r) {
        hue = (color.g - color.b) / range;
    } else if (highest == color.g) {
        hue = 2 + (color.b - color.r) / range;
    } else {
        hue = 4 + (color.r - color.g) / range;
    }
    return {(hue < 0 ? hue + 6 : hue) / 6, range / highest, highest};
}

}  // namespace Velmora
