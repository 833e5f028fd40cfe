/*
 * Declares which modules make up the entities for citizens' requests, for the citizens themselves
 * and for city problems. Two providers list the templates, one for each area, and the function at
 * the end hands both to RegisterComponents. The providers sit in an unnamed namespace, so other
 * sources can reach them only through that function. A new template belongs in the
 * DeclareTemplates of its area, and a new provider must also be added to the list at the end.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "simulation/modules/citizens/peep_thoughts_modules.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

namespace {

class GameEntityPeepThoughtsTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // The three kinds of request pair their own rule module with a ScalableRewardModule, so
        // the rule decides when and the reward module covers what is paid.
        Add(GameEntityTypes::PeepThoughtsResidentialNeeds)
            .With<PeepThoughtsResidentialNeedsModule, ScalableRewardModule>();
        Add(GameEntityTypes::PeepThoughtsBusinessNeeds)
            .With<PeepThoughtsBusinessNeedsModule, ScalableRewardModule>();
        Add(GameEntityTypes::PeepThoughtsPropertyUpgrade)
            .With<PeepThoughtsPropertyUpgradeModule, ScalableRewardModule>();
        // A character carries no reward. Its InfoModule fails to initialize without a BasicInfos
        // row, so a citizen needs that row besides its own.
        Add(GameEntityTypes::PeepThoughtsCharacter).With<InfoModule, PeepThoughtsCharacterModule>();
    }
};

class GameEntityCityProblemsTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // These templates are added with an explicit id built from tags, unlike the ones above,
        // which give just the entity type.
        Add({GameEntityTypes::CityProblems, UniqueId::Create<Tags::TEMPLATE, Tags::CityProblems>()})
            .With<InfoModule, CityProblemModule, CityProblemRewardModule>();
        Add({GameEntityTypes::CityProblemsSlot, UniqueId::Create<Tags::TEMPLATE, Tags::CityProblemsSlot>()})
            .With<InfoModule, CityProblemSlotModule>();
        Add({GameEntityTypes::CityProblemScalableReward,
             UniqueId::Create<Tags::TEMPLATE, Tags::CityProblemScalableReward>()})
            .With<ScalableRewardModule>();
    }
};

}  // namespace

void RegisterSimulationModulesCitizensComponents() {
    RegisterComponents<GameEntityPeepThoughtsTemplateServiceProvider,
                       GameEntityCityProblemsTemplateServiceProvider>();
}

}  // namespace Velmora
