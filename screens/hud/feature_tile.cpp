/*
 * Binds a tile to its feature and carries out a press on it.
 */
#include "screens/hud/feature_tile.h"

#include "core/ids/field_kinds.h"
#include "screens/states/feature_screens.h"

namespace Velmora {

void FeatureTile::Describe(Description& tile) {
    using Self = FeatureTile;
    tile.Add<&Self::feature, &Self::opens, &Self::pressed, &Self::firstInteraction>();
}

// A name without a registered screen is only logged; the bound event and the report of the first
// interaction follow in either case.
void FeatureTile::Press() const {
    if (const auto screen = FeatureScreens::Of(opens))
        screen->open();
    else if (!opens.empty())
        DebugTools::LogError("{0} opens {1}, which no feature has added as a screen", Object().Path(), opens);
    pressed();
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(firstInteraction);
}

}  // namespace Velmora
