/*
 * Builds marked-up strings for prices and rents from the sizes, colours and text style in the
 * settings. The methods only return text, so it has to go to a label that understands the tags.
 */
#include "ui/text/buff_ui_settings.h"

#include "engine/base/format.h"
#include "engine/graphics/bitmap.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

std::string Hex(Color32 color) {
    // Packs red, green and blue into one number, such as FFD3B0 from FF, D3 and B0. X6 keeps
    // leading zeros, so black is 000000; alpha is left out.
    return Format("{0:X6}", color.r << 16 | color.g << 8 | color.b);
}

}  // namespace

std::string BuffUISettings::FormattedDiscountString(std::uint64_t initialCost,
                                                    std::uint64_t finalCost) const {
    // Equal costs give the bare number without tags. Any difference is shown as a change, a higher
    // final cost included.
    if (initialCost == finalCost) return std::to_string(finalCost);
    return Format("<size={0}%><color=#{1}><s>{2}</s></color></size> ", initialCostSize, Hex(initialCostColor),
                  initialCost) +
           Format("<size={0}%><material=\"{1}\"><color=#{2}>{3}</color></material></size>", newCostSize,
                  newCostMaterial, Hex(finalCostColor), finalCost);
}

std::string BuffUISettings::RentProductionEffective(int rent) const {
    return Format("<material=\"{0}\"><color=#{1}>{2}</color></material>", newCostMaterial,
                  Hex(finalCostColor), rent);
}

void BuffUISettings::Describe(Description& settings) {
    using Self = BuffUISettings;
    settings.Add<&Self::initialCostSize, &Self::newCostSize, &Self::newCostMaterial, &Self::initialCostColor,
                 &Self::finalCostColor>();
}

}  // namespace Velmora
