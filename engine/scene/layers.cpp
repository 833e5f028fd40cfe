#include <array>

#include "engine/scene/assembly.h"

namespace Velmora {

namespace {

// Number 2 is skipped by ray casts that name no layers.
constexpr std::array<std::string_view, 17> names = {
    "Default",     "Effects",  "IgnoreRaycast", "Grid",     "GridFailSafe", "GridDetection",
    "Building",    "BuildingGhost", "Currency", "Doober",   "Property",     "PropertyCard",
    "Tooltips",    "UI",       "UILoadingOverlay", "WorldMapGlobe", "WorldMapLandmark"};
constexpr std::string_view lastName = "Landmass";

}  // namespace

int LayerNumber(std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    return name == lastName ? static_cast<int>(names.size()) : -1;
}

std::string_view LayerName(int number) {
    if (number == static_cast<int>(names.size())) return lastName;
    return number >= 0 && number < static_cast<int>(names.size()) ? names[number] : std::string_view();
}

}  // namespace Velmora
