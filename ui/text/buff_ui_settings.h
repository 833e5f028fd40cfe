#pragma once

#include <cstdint>
#include <string>

#include "engine/maths/color.h"

namespace Velmora {

class Description;

// How prices and rents look while a buff changes them. The game's own is the asset "Interface/Buffs".
struct BuffUISettings {
    float initialCostSize = 100;  // percent
    float newCostSize = 100;
    std::string newCostMaterial = "OnPicture";  // a text style
    Color initialCostColor = White;
    Color finalCostColor = Color::FromHex(0xFFD3B0);

    // The old price struck through, then the new one.
    std::string FormattedDiscountString(std::uint64_t initialCost, std::uint64_t finalCost) const;
    std::string RentProductionEffective(int rent) const;

    static void Describe(Description& settings);
};

}  // namespace Velmora
