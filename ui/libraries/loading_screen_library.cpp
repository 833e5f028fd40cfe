/*
 * Chooses a loading screen by id and gives it as a numeric view id, though the data names views by
 * text.
 */
#include "ui/libraries/loading_screen_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"
#include "ui/views/view_ids.h"

namespace Velmora {

void LoadingScreenElement::Describe(Description& element) {
    using Self = LoadingScreenElement;
    element.Add<&Self::uniqueId, &Self::viewId>();
}

std::int32_t LoadingScreenLibrary::GetViewByUniqueId(const UniqueId& id) const {
    const auto found = std::ranges::find(loadingScreenElements, id, &LoadingScreenElement::uniqueId);
    // The stored name is converted at each lookup, not when the data is read; the default goes the
    // same way after the error.
    if (found != loadingScreenElements.end()) return ViewIdOf(found->viewId);
    DebugTools::LogError("Loading screen does not exist for ID: {0}", id);
    return ViewIdOf(defaultLoadingScreen);
}

void LoadingScreenLibrary::Describe(Description& library) {
    using Self = LoadingScreenLibrary;
    library.Add<&Self::defaultLoadingScreen, &Self::loadingScreenElements>();
}

}  // namespace Velmora
