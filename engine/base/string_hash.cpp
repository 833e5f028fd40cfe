#include "engine/base/string_hash.h"

namespace Velmora {

namespace {

// The code point at the front of the text, which it takes off. A damaged byte reads as U+FFFD.
std::uint32_t TakeCodePoint(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    const std::size_t more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first >= 0xF5 || text.size() < more) return 0xFFFD;
    std::uint32_t point = first & (0x3Fu >> more);
    for (std::size_t i = 0; i < more; ++i) {
        const auto next = static_cast<unsigned char>(text[i]);
        if ((next & 0xC0) != 0x80) return 0xFFFD;
        point = point << 6 | (next & 0x3F);
    }
    text.remove_prefix(more);
    return point;
}

}  // namespace

std::int32_t StableStringHash(std::string_view utf8) {
    std::uint32_t lane = 5381, otherLane = 5381;
    bool isOdd = false;
    const auto add = [&](std::uint32_t unit) {
        lane = lane * 33 ^ unit;
        std::swap(lane, otherLane);
        isOdd = !isOdd;
    };
    while (!utf8.empty()) {
        const std::uint32_t point = TakeCodePoint(utf8);
        if (point == 0) break;
        if (point < 0x10000) {
            add(point);
        } else {
            add(0xD800 + ((point - 0x10000) >> 10));
            add(0xDC00 + (point & 0x3FF));
        }
    }
    if (isOdd) std::swap(lane, otherLane);
    return static_cast<std::int32_t>(lane + otherLane * 1566083941u);
}

}  // namespace Velmora
