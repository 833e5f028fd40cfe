/*
 * Finds a colour by id in a list filled from data; an id without an entry logs an error and gets
 * the default colour.
 */
#include "ui/libraries/color_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void ColorReference::Describe(Description& reference) {
    using Self = ColorReference;
    reference.Add<&Self::uniqueId, &Self::color>();
}

Color ColorReferenceLibrary::GetColorForUniqueId(const UniqueId& id) const {
    // The first entry with an equal id wins, so a later duplicate is never returned.
    const auto found = std::ranges::find(colorReferences, id, &ColorReference::uniqueId);
    if (found != colorReferences.end()) return found->color;
    DebugTools::LogError("[ColorReferenceLibrary] - Color does not exist for id {0}. Returning default color",
                         id);
    return defaultColor;
}

void ColorReferenceLibrary::Describe(Description& library) {
    using Self = ColorReferenceLibrary;
    library.Add<&Self::defaultColor, &Self::colorReferences>();
}

}  // namespace Velmora
