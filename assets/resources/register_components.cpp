/*
 * Registers the component that brings folder and bundle assets into the game.
 */
#include "assets/resources/addressed_asset_resource_service_provider.h"

namespace Velmora {

void RegisterAssetsResourcesComponents() {
    RegisterComponents<AddressedAssetResourceServiceProvider>();
}

}  // namespace Velmora
