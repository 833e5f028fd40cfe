/*
 * Lists the fields by which items, prop settings and the library as a whole are described; a field
 * missing here stays unknown to whatever reads the description.
 */
#include "assets/library/asset_library_storage.h"

#include "engine/assets/field_kinds.h"

namespace Velmora {

void AssetLibraryItem::Describe(Description& item) {
    using Self = AssetLibraryItem;
    item.Add<&Self::enabled, &Self::name, &Self::replacement>();
}

void PropsSettings::Describe(Description& settings) {
    using Self = PropsSettings;
    settings.Add<&Self::applyLodSettings, &Self::lodSettings, &Self::applyShadowCastingMode,
                 &Self::shadowCastingMode, &Self::rendererOptions, &Self::validationErrors, &Self::errorColor,
                 &Self::lodGroup, &Self::meshRenderers, &Self::mainMaterial, &Self::animator>();
}

void PeepsPropsSettings::Describe(Description& settings) {
    using Self = PeepsPropsSettings;
    // The shared fields come from the base's own list, so a field added there reaches both kinds
    // of settings.
    PropsSettings::Describe(settings);
    settings.Add<&Self::animatorCullingMode, &Self::skinnedRenderers>();
}

void AssetLibraryStorage::Describe(Description& library) {
    using Self = AssetLibraryStorage;
    library.Add<&Self::items, &Self::standardPropsSettings, &Self::peepsPropsSettings>();
}

}  // namespace Velmora
