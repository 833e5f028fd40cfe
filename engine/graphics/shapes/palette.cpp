/*
 * Finds palette colours by their names and derives darker and lighter relatives of a colour by
 * blending it towards a shade or a warm white.
 */
#include "engine/graphics/shapes/palette.h"

#include <algorithm>
#include <utility>

namespace Velmora {

namespace Palette {

const Color* Find(std::string_view name) {
    // Static, so that the pointers given out stay valid for the whole run. A colour missing here
    // can't be found by name, and names match by exact case.
    static constexpr std::pair<std::string_view, Color> colors[] = {
        {"Cream", Cream},
        {"Sand", Sand},
        {"Peach", Peach},
        {"Coral", Coral},
        {"Red", Red},
        {"Terracotta", Terracotta},
        {"Brown", Brown},
        {"Wood", Wood},
        {"Orange", Orange},
        {"Yellow", Yellow},
        {"Mint", Mint},
        {"Teal", Teal},
        {"Sky", Sky},
        {"Blue", Blue},
        {"Navy", Navy},
        {"Lilac", Lilac},
        {"Purple", Purple},
        {"Pink", Pink},
        {"Grass", Grass},
        {"Leaf", Leaf},
        {"DarkLeaf", DarkLeaf},
        {"Earth", Earth},
        {"Stone", Stone},
        {"Grey", Grey},
        {"Asphalt", Asphalt},
        {"Water", Water},
        {"Glass", Glass},
        {"Lamplight", Lamplight},
        {"Paper", Paper},
        {"PaperShade", PaperShade},
        {"Ink", Ink},
        {"InkSoft", InkSoft},
        {"Go", Go},
        {"Choose", Choose},
        {"Stop", Stop},
        {"Gold", Gold},
        {"Gem", Gem},
    };
    const auto found = std::ranges::find(colors, name, [](const auto& entry) { return entry.first; });
    return found == std::end(colors) ? nullptr : &found->second;
}

}  // namespace Palette

Color Shaded(const Color& color, float amount) {
    const Color shade = color * Color{0.55f, 0.45f, 0.65f, 1};
    // The default of 0.25 goes 0.4 of the way: white becomes about (0.82, 0.78, 0.86). The full
    // shade is reached at 0.625.
    return Lerp(color, shade, amount * 1.6f);
}

Color Lightened(const Color& color, float amount) {
    // Takes over the alpha, so only the colour changes: at 0.25, a red of 0.2 rises to 0.4.
    return Lerp(color, Color{1, 0.99f, 0.94f, color.a}, amount);
}

}  // namespace Velmora
