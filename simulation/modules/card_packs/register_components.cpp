/*
 * Declares which modules a card pack entity is made of and registers that template under the
 * CardPack type.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/ads/ad_modules.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {
namespace {

class GameEntityCardPackTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // CardPackModule::EvaluateOdds requires the RewardModule of the same entity, so the two
        // have to stay together in this template.
        Add(GameEntityTypes::CardPack, "CARDPACK")
            .With<InfoModule, CardPackModule>()
            .With<RewardModule>(RewardOption::CanBeEmpty | RewardOption::NeedPackedContentInfos)
            .With<AdExtraRewardModule>();
    }
};

}  // namespace

void RegisterSimulationModulesCardPacksComponents() {
    RegisterComponents<GameEntityCardPackTemplateServiceProvider>();
}

}  // namespace Velmora
