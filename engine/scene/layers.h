#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string_view>

namespace Velmora {

// Every object is on one of 32 layers, which scenes name and from which cameras and ray casts choose.
// "IgnoreRaycast" is left out by ray casts that choose none.
inline constexpr std::array<std::string_view, 18> LayerNames = {
    "Default",       "Effects",          "IgnoreRaycast", "Grid",     "GridFailSafe",
    "GridDetection", "Building",         "BuildingGhost", "Currency", "Doober",
    "Property",      "PropertyCard",     "Tooltips",      "UI",       "UILoadingOverlay",
    "WorldMapGlobe", "WorldMapLandmark", "Landmass"};

constexpr int LayerNumber(std::string_view name) {  // -1 when there is no such layer
    const auto found = std::find(LayerNames.begin(), LayerNames.end(), name);
    return found == LayerNames.end() ? -1 : static_cast<int>(found - LayerNames.begin());
}
constexpr std::string_view LayerName(int number) {
    return number >= 0 && number < static_cast<int>(LayerNames.size()) ? LayerNames[number]
                                                                       : std::string_view();
}

// One bit for each layer.
using LayerMask = std::uint32_t;
inline constexpr LayerMask EveryLayer = ~0u;
constexpr LayerMask LayerBit(int number) {
    return 1u << (number & 31);
}
constexpr LayerMask LayerBit(std::string_view name) {
    return LayerBit(LayerNumber(name));
}

// What a detector on this layer looks for: lots, if it is one that looks for lots, or else everything.
constexpr LayerMask LayersMetBy(int layer) {
    return layer == LayerNumber("GridDetection") ? LayerBit("Grid") : EveryLayer;
}

}  // namespace Velmora
