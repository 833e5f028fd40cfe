/*
 * Registers the components and kinds of asset that this room offers, along with debug pages when
 * the build is for developers.
 */
#include "assets/register_components.h"

#include "assets/build_info/build_info.h"
#include "assets/library/asset_library_storage.h"
#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/scenes/game_scene_service.h"
#include "assets/video/video_data.h"
#include "assets/visuals/visual_scene_object.h"
#include "engine/assets/records.h"

#if VELMORA_DEVELOPER
#include "assets/resources/debug/resource_service_menu_page.h"
#include "assets/scenes/debug/game_scene_service_menu_page.h"
#include "assets/visuals/debug/visual_resource_menu_page.h"
#include "core/debug/debug_notebook.h"
#endif

namespace Velmora {

void RegisterAssetComponents() {
    RegisterComponents<AddressedAssetResourceServiceProvider, GameSceneServiceProvider,
                       VisualSceneObjectOptionsComponent>();
#if VELMORA_DEVELOPER
    // The headers of these pages are included under the same switch, so both places have to change
    // together.
    RegisterDebugPages<GameSceneServiceMenuPage, ResourceServiceMenuPage, VisualResourceMenuPage>(
        "RSCS:Resources & Assets");
#endif
}

void AddAssetRecordKinds(Assets& assets) {
    AddRecordKind<AssetLibraryStorage>(assets, ".props.yaml");
    // BuildInfo and VideoSettings share this ending, so the ending alone doesn't tell which of the
    // two a text holds.
    AddRecordKind<BuildInfo>(assets, ".settings.yaml");
    AddRecordKind<VideoClip>(assets, ".video.yaml");
    AddRecordKind<VideoSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
