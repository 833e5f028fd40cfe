#pragma once

#include <cstdint>
#include <string_view>

namespace Velmora {

// Every object is on one of 32 layers, which scenes name and from which cameras and ray casts choose.
int LayerNumber(std::string_view name);  // -1 when there is no such layer
std::string_view LayerName(int number);

// One bit for each layer.
using LayerMask = std::uint32_t;
inline constexpr LayerMask EveryLayer = ~0u;
inline LayerMask LayerBit(std::string_view name) {
    return 1u << (LayerNumber(name) & 31);
}

// What a detector on this layer looks for: lots, if it is one that looks for lots, or else everything.
LayerMask LayersMetBy(int layer);

}  // namespace Velmora
