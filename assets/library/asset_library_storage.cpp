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
}

void AssetLibraryStorage::Describe(Description& library) {
    library.Add("items", &AssetLibraryStorage::items);
    library.Add("standardPropsSettings", &AssetLibraryStorage::standardPropsSettings);
    library.Add("peepsPropsSettings", &AssetLibraryStorage::peepsPropsSettings);
}

}  // namespace Velmora
