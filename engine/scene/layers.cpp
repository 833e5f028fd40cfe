/*
 * Translates layer names to numbers and back by their position in one table, and tells which
 * layers a layer meets. The order is the numbering: inserting a name shifts all that follow.
 */
#include "engine/scene/layers.h"

#include <algorithm>
#include <array>

namespace Velmora {

namespace {

// Number 2 is skipped by ray casts that name no layers.
constexpr std::array<std::string_view, 18> names = {
    "Default",       "Effects",          "IgnoreRaycast", "Grid",     "GridFailSafe",
    "GridDetection", "Building",         "BuildingGhost", "Currency", "Doober",
    "Property",      "PropertyCard",     "Tooltips",      "UI",       "UILoadingOverlay",
    "WorldMapGlobe", "WorldMapLandmark", "Landmass"};

}  // namespace

// "Grid" gives 3; an unknown name gives -1.
int LayerNumber(std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

std::string_view LayerName(int number) {
    // The -1 of an unknown name ends in an empty text here.
    return number >= 0 && number < static_cast<int>(names.size()) ? names[number] : std::string_view();
}

LayerMask LayersMetBy(int layer) {
    // Looked up once, on the first call.
    static const int detection = LayerNumber("GridDetection");
    static const LayerMask grid = LayerBit("Grid");
    return layer == detection ? grid : EveryLayer;
}

}  // namespace Velmora
