#include "assets/register_components.h"

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/scenes/game_scene_service.h"
#include "assets/visuals/visual_scene_object.h"

namespace Velmora {

void RegisterAssetComponents() {
    RegisterComponents<AddressedAssetResourceServiceProvider, GameSceneServiceProvider,
                       VisualSceneObjectOptionsComponent>();
}

}  // namespace Velmora
