/*
 * Registers ShopTimedPromoBlueprintFactory as the record kind for assets ending in
 * ".settings.yaml".
 */
#include "engine/assets/records.h"
#include "features/shop/widgets/promo_widgets.h"

namespace Velmora {

void RegisterFeaturesShopAssets(Assets& assets) {
    AddRecordKind<ShopTimedPromoBlueprintFactory>(assets, ".settings.yaml");
}

}  // namespace Velmora
