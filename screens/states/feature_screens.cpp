#include "screens/states/feature_screens.h"

namespace Velmora {

namespace {

// Being local to the function, the list is built on first use, so registration can't come too
// early for it.
std::vector<std::shared_ptr<const FeatureScreen>>& Screens() {
    static std::vector<std::shared_ptr<const FeatureScreen>> screens;
    return screens;
}

}  // namespace

void FeatureScreens::Add(FeatureScreen screen) {
    std::erase_if(Screens(), [&](const auto& other) { return other->state == screen.state; });
    Screens().push_back(std::make_shared<const FeatureScreen>(std::move(screen)));
}

const std::vector<std::shared_ptr<const FeatureScreen>>& FeatureScreens::All() {
    return Screens();
}

// Compares view names one by one in the order of registration. If two states name the same view,
// the earlier one is returned.
std::shared_ptr<const FeatureScreen> FeatureScreens::Of(std::string_view view) {
    const auto found = std::ranges::find(Screens(), view, [](const auto& screen) { return screen->view; });
    return found == Screens().end() ? nullptr : *found;
}

}  // namespace Velmora
