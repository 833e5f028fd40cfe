/*
 * Declares which modules the entities of each shop type are built from, and registers those
 * declarations. The sets have to match what the modules ask of their owner: a module that calls
 * Require on a neighbour needs that neighbour listed here.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/daily_rotation_module.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {

namespace {

class GameEntityShopTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // No RewardModule here, because ShopItemModule joins its packed content itself.
        Add(GameEntityTypes::ShopItem).With<InfoModule, ShopItemModule>();
        Add(GameEntityTypes::ShopItem, "SHOP_PROMO_ITEM").With<InfoModule, ShopPromoItemModule>();
        // ShopFreeTimedItemModule::GetRewards reads the RewardModule of its owner, so the two
        // belong together.
        Add(GameEntityTypes::ShopFreeTimedItem)
            .With<InfoModule, ShopFreeTimedItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos);
        Add(GameEntityTypes::ShopSoftCurrencyExchangeItem)
            .With<InfoModule, ShopSoftCurrencyExchangeItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos);
        // Has no InfoModule of its own; the names used for sorting come from the drawn cards.
        Add(GameEntityTypes::ShopDailyRotationItem).With<ShopDailyRotationItemModule>();
        Add(GameEntityTypes::ShopPageHeader).With<InfoModule, ShopPageHeaderModule>();
        // TryGetRewards of both promotion kinds requires the RewardModule.
        Add(GameEntityTypes::ShopTimedPromoItem)
            .With<InfoModule, ShopTimedPromoItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos)
            .With<UnlockabilityModule>();
        Add(GameEntityTypes::ShopCascadePromoItem)
            .With<InfoModule, ShopCascadePromoItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos)
            .With<UnlockabilityModule>();
    }
};

}  // namespace

void RegisterSimulationModulesShopComponents() {
    RegisterComponents<GameEntityShopTemplateServiceProvider>();
}

}  // namespace Velmora
