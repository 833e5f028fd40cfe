/*
 * Reads colours from hexadecimal text and converts them to and from hue, saturation and value. Hue
 * is worked out in sixths of the circle, and opacity takes no part in it: it is dropped on the way
 * to Hsv and comes back as 1.
 */
#include "engine/maths/color.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Velmora {

std::optional<Color> ParseColor(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    std::uint32_t digits = 0;
    const char* const last = text.data() + text.size();
    // Stops at the first character that is no digit, so "#12G456" ends early and is refused below.
    const auto [end, error] = std::from_chars(text.data() + 1, last, digits, 16);
    if (error != std::errc() || end != last) return std::nullopt;
    if (text.size() == 7) return Color::FromHex(digits);
    // The last two digits are the lowest byte: "#FF000080" gives FF0000 and an opacity of 128 /
    // 255.
    return Color::FromHex(digits >> 8, static_cast<float>(digits & 255) / 255);
}

Color ColorFromHsv(const Hsv& hsv) {
    // How far a channel is pulled down from the value. For hue 0 the places are 5, 3 and 1, which
    // clamp to 0, 1 and 1: red stays full, green and blue sink by the saturation.
    const auto channel = [&](float offset) {
        const float place = std::fmod(offset + hsv.hue * 6, 6.0f);
        return hsv.value * (1 - hsv.saturation * std::clamp(std::min(place, 4 - place), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1), 1};
}

Hsv HsvFromColor(const Color& color) {
    const float highest = std::max({color.r, color.g, color.b});
    const float range = highest - std::min({color.r, color.g, color.b});
    // Greys have no hue, and black would divide by zero below.
    if (range <= 0) return {0, 0, highest};
    float hue;
    if (highest == color.r) {
        hue = (color.g - color.b) / range;
    } else if (highest == color.g) {
        hue = 2 + (color.b - color.r) / range;
    } else {
        hue = 4 + (color.r - color.g) / range;
    }
    // Magenta (1, 0, 1) gives -1 in the red branch, which becomes 5 and then 5/6.
    return {(hue < 0 ? hue + 6 : hue) / 6, range / highest, highest};
}

}  // namespace Velmora
