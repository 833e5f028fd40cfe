/*
 * Maps ids to ramp textures, which are made when the colours in the data are read, so a lookup
 * only hands out a shared one.
 */
#include "ui/libraries/color_ramp_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void ColorRampElement::Describe(Description& element) {
    using Self = ColorRampElement;
    element.Add<&Self::uniqueId, &Self::colorRampTexture>();
}

std::shared_ptr<Texture> ColorRampLibrary::GetColorRampTextureForUniqueId(const UniqueId& id) const {
    // Entries are tried in order and the first equal id answers; failing that, the default ramp's
    // texture is returned after the error.
    const auto found = std::ranges::find(colorRampElements, id, &ColorRampElement::uniqueId);
    if (found != colorRampElements.end()) return found->colorRampTexture.texture;
    DebugTools::LogError("[ColorRampLibrary] - Color does not exist for id {0}. Returning default color", id);
    return defaultColorRamp.texture;
}

void ColorRampLibrary::Describe(Description& library) {
    using Self = ColorRampLibrary;
    library.Add<&Self::defaultColorRamp, &Self::colorRampElements>();
}

}  // namespace Velmora
