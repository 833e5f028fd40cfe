#include "assets/library/asset_library_storage.h"

#include "engine/assets/field_kinds.h"

namespace Velmora {

void AssetLibraryItem::Describe(Description& item) {
    item.Add("enabled", &AssetLibraryItem::enabled);
    item.Add("name", &AssetLibraryItem::name);
    item.Add("replacement", &AssetLibraryItem::replacement);
}

void PropsSettings::Describe(Description& settings) {
    settings.Add("applyLodSettings", &PropsSettings::applyLodSettings);
    settings.Add("lodSettings", &PropsSettings::lodSettings);
    settings.Add("applyShadowCastingMode", &PropsSettings::applyShadowCastingMode);
    settings.Add("shadowCastingMode", &PropsSettings::shadowCastingMode);
    settings.Add("rendererOptions", &PropsSettings::rendererOptions);
    settings.Add("validationErrors", &PropsSettings::validationErrors);
    settings.Add("errorColor", &PropsSettings::errorColor);
    settings.Add("lodGroup", &PropsSettings::lodGroup);
    settings.Add("meshRenderers", &PropsSettings::meshRenderers);
    settings.Add("mainMaterial", &PropsSettings::mainMaterial);
    settings.Add("animator", &PropsSettings::animator);
}

void PeepsPropsSettings::Describe(Description& settings) {
    PropsSettings::Describe(settings);
    settings.Add("animatorCullingMode", &PeepsPropsSettings::animatorCullingMode);
    settings.Add("skinnedRenderers", &PeepsPropsSettings::skinnedRenderers);
}

void AssetLibraryStorage::Describe(Description& library) {
    library.Add("items", &AssetLibraryStorage::items);
    library.Add("standardPropsSettings", &AssetLibraryStorage::standardPropsSettings);
    library.Add("peepsPropsSettings", &AssetLibraryStorage::peepsPropsSettings);
}

}  // namespace Velmora
