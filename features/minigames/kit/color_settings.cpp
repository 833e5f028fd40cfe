/*
 * Finds the colour that belongs to a name in a list of pairs. ColorOf leaves the search and the
 * logging to TryGetColorOf and drops its success flag.
 */
#include "features/minigames/kit/color_settings.h"

#include "core/log/debug_tools.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

bool ColorSettings::TryGetColorOf(Colors name, Color& color) const {
    // The first match counts, so a later entry with the same name has no effect.
    const auto found = std::ranges::find(colors, name, &ColorMatching::name);
    // Written on failure too, because ColorOf returns this value without checking the result.
    color = found == colors.end() ? Color{0, 0, 0, 0} : found->color;
    if (found == colors.end()) DebugTools::LogError("colorName {0} does not have a match", EnumName(name));
    return found != colors.end();
}

Color ColorSettings::ColorOf(Colors name) const {
    Color color;
    TryGetColorOf(name, color);
    return color;
}

void ColorMatching::Describe(Description& matching) {
    using Self = ColorMatching;
    matching.Add<&Self::name, &Self::color>();
}

void ColorSettings::Describe(Description& settings) {
    settings.Add<&ColorSettings::colors>();
}

}  // namespace Velmora
