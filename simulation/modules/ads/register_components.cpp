/*
 * Declares the template of the ad entities, which combines general information, a cooldown, a soft
 * currency exchange item and a reward, and registers its provider as a component.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/ads/ad_modules.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {
namespace {

class GameEntityAdsTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // RewardModule has a With call of its own because it is given an option, while the modules
        // in the call before it take none.
        Add(GameEntityTypes::Ads, "ADS")
            .With<InfoModule, VideoAdCooldownModule, ShopSoftCurrencyExchangeItemModule>()
            .With<RewardModule>(RewardOption::NeedPackedContentInfos);
    }
};

}  // namespace

void RegisterSimulationModulesAdsComponents() {
    RegisterComponents<GameEntityAdsTemplateServiceProvider>();
}

}  // namespace Velmora
