#include "ui/libraries/feature_unlock_asset_library.h"

#include "core/ids/field_kinds.h"
#include "core/log/debug_tools.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void FeatureUnlockAssetElement::Describe(Description& element) {
    element.Add("uniqueId", &FeatureUnlockAssetElement::uniqueId);
    element.Add("featureSprite", &FeatureUnlockAssetElement::featureSprite);
    element.Add("featureLockSprite", &FeatureUnlockAssetElement::featureLockSprite);
    element.Add("featureBanner", &FeatureUnlockAssetElement::featureBanner);
    element.Add("hideProgressBar", &FeatureUnlockAssetElement::hideProgressBar);
}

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
    library.Add("defaultUnlockAsset", &FeatureUnlockAssetLibrary::defaultUnlockAsset);
    library.Add("featureUnlockAssetElements", &FeatureUnlockAssetLibrary::featureUnlockAssetElements);
}

}  // namespace Velmora
