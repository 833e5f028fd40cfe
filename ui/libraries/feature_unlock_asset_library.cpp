/*
 * Finds the sprites and the progress bar setting for an id, with a default element in place of a
 * missing one.
 */
#include "ui/libraries/feature_unlock_asset_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void FeatureUnlockAssetElement::Describe(Description& element) {
    using Self = FeatureUnlockAssetElement;
    element.Add<&Self::uniqueId, &Self::featureSprite, &Self::featureLockSprite, &Self::featureBanner,
                &Self::hideProgressBar>();
}

// The result refers into the library, to an element of the vector or to the default, so it is
// valid only while the library lives and the vector stays unchanged.
const FeatureUnlockAssetElement& FeatureUnlockAssetLibrary::GetFeatureUnlockAssetForUniqueId(
    const UniqueId& id) const {
    const auto found =
        std::ranges::find(featureUnlockAssetElements, id, &FeatureUnlockAssetElement::uniqueId);
    if (found != featureUnlockAssetElements.end()) return *found;
    DebugTools::LogError(
        "[FeatureUnlockAssetLibrary] - Asset does not exist for id {0}. Returning default asset", id);
    return defaultUnlockAsset;
}

void FeatureUnlockAssetLibrary::Describe(Description& library) {
    using Self = FeatureUnlockAssetLibrary;
    library.Add<&Self::defaultUnlockAsset, &Self::featureUnlockAssetElements>();
}

}  // namespace Velmora
