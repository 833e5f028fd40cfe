#include "assets/register_components.h"

#include "assets/resources/addressed_asset_resource_service_provider.h"

namespace Velmora {

void RegisterAssetComponents() {
    RegisterComponents<AddressedAssetResourceServiceProvider>();
}

}  // namespace Velmora
