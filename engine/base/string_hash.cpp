/*
 * Both hashes use unsigned arithmetic of fixed width, which wraps the same way on every device.
 * Changing a constant or a step would break the link to hashes already stored.
 */
#include "engine/base/string_hash.h"

#include <utility>

#include "engine/base/text.h"

namespace Velmora {

std::int32_t StableStringHash(std::string_view utf8) {
    std::uint32_t lane = 5381, otherLane = 5381;
    bool isOdd = false;
    const auto add = [&](std::uint32_t unit) {
        lane = lane * 33 ^ unit;
        std::swap(lane, otherLane);
        isOdd = !isOdd;
    };
    while (!utf8.empty()) {
        const std::uint32_t point = TakeCharacter(utf8);
        if (point == 0) break;
        if (point < 0x10000) {
            add(point);
        } else {
            // A surrogate pair: 0x1F600 becomes 0xD83D and 0xDE00.
            add(0xD800 + ((point - 0x10000) >> 10));
            add(0xDC00 + (point & 0x3FF));
        }
    }
    // After an odd number of units the lanes stand exchanged; this puts the one that took the
    // first unit back in front.
    if (isOdd) std::swap(lane, otherLane);
    return static_cast<std::int32_t>(lane + otherLane * 1566083941u);
}

std::uint64_t StableBytesHash(std::string_view bytes) {
    std::uint64_t hash = 0xcbf29ce484222325;
    // The cast keeps bytes from 0x80 up from turning negative where char is signed.
    for (const char c : bytes) hash = (hash ^ static_cast<unsigned char>(c)) * 0x100000001b3;
    return hash;
}

}  // namespace Velmora
