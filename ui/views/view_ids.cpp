/*
 * Translates between view names and ids by searching the table that view_names.inc fills.
 */
#include "ui/views/view_ids.h"

namespace Velmora {

namespace {

constexpr std::string_view Names[] = {
#define VIEW(name) #name,
#include "ui/views/view_names.inc"
#undef VIEW
};

}  // namespace

ViewId ViewSelector::GetViewId(std::string_view name) {
    // Only listed names are hashed; the hash of any other text would look like a valid id.
    return std::ranges::find(Names, name) == std::end(Names) ? NoView : ViewIdOf(name);
}

std::string_view ViewSelector::GetViewName(ViewId id) {
    const auto found = std::ranges::find(Names, id, ViewIdOf);
    return found == std::end(Names) ? "UNDEFINED_VIEW" : *found;
}

}  // namespace Velmora
