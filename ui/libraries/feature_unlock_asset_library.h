/*
 * Hands out sets of unlock pictures from libraries in the folder "FeatureUnlockAssetLibrary". The
 * instance asks its provider for a library by id and, after the assignment, passes lookups on to
 * it. A lookup yields a whole element, so the sprites and the flag of one id stay together.
 */
#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

namespace FeatureUnlockAssetLibraryConsts {
// Two libraries in one folder, told apart by id: City is read from
// "CityUnlockAssetLibrary.unlocks.yaml".
inline constexpr std::string_view City = "CityUnlockAssetLibrary", Feature = "FeatureUnlockAssetLibrary";
}

struct FeatureUnlockAssetElement {
    UniqueId uniqueId;
    Sprite featureSprite;
    Sprite featureLockSprite;
    Sprite featureBanner;
    bool hideProgressBar = false;

    static void Describe(Description& element);
};

// "FeatureUnlockAssetLibrary/<id>.unlocks.yaml"
struct FeatureUnlockAssetLibrary {
    // Takes the place of a missing entry; its own uniqueId plays no part in the search.
    FeatureUnlockAssetElement defaultUnlockAsset;
    std::vector<FeatureUnlockAssetElement> featureUnlockAssetElements;

    const FeatureUnlockAssetElement& GetFeatureUnlockAssetForUniqueId(const UniqueId& id) const;
    static void Describe(Description& library);
};

struct FeatureUnlockAssetLibraryResourceHasChange
    : ScriptableResourcesHaveChanged<FeatureUnlockAssetLibrary> {};

class FeatureUnlockAssetLibraryResourceServiceProvider
    : public DataFolderProvider<FeatureUnlockAssetLibrary, FeatureUnlockAssetLibraryResourceHasChange> {
public:
    FeatureUnlockAssetLibraryResourceServiceProvider()
        : FolderResourceProvider({{"FeatureUnlockAssetLibrary", "DefaultFeatureUnlockAssetLibrary"}}) {}
};

struct FeatureUnlockAssetLibraryInstanceHasUpdated
    : VisualResourceDirectMessageFor<FeatureUnlockAssetLibraryResourceServiceProvider> {};

// Ask for elements only once onAssetAssigned has been called.
class FeatureUnlockAssetLibraryInstance
    : public ScriptableLibraryInstance<FeatureUnlockAssetLibrary, FeatureUnlockAssetElement,
                                       FeatureUnlockAssetLibraryInstanceHasUpdated> {
public:
    // Copies the element, so the caller's one doesn't depend on the library's vector, unlike the
    // reference that the library returns.
    FeatureUnlockAssetElement GetLibraryElement(const UniqueId& id) const override {
        return library.value().Resource()->GetFeatureUnlockAssetForUniqueId(id);
    }
};

}  // namespace Velmora
