#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

namespace {

class GameEntityShopTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::ShopItem).With<InfoModule, ShopItemModule>();
        Add(GameEntityTypes::ShopItem, "SHOP_PROMO_ITEM").With<InfoModule, ShopPromoItemModule>();
        Add(GameEntityTypes::ShopFreeTimedItem)
            .With<InfoModule, ShopFreeTimedItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos);
        Add(GameEntityTypes::ShopSoftCurrencyExchangeItem)
            .With<InfoModule, ShopSoftCurrencyExchangeItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos);
        Add(GameEntityTypes::ShopPageHeader).With<InfoModule, ShopPageHeaderModule>();
    }
};

}  // namespace

void RegisterSimulationModulesShopComponents() {
    RegisterComponents<GameEntityShopTemplateServiceProvider>();
}

}  // namespace Velmora
