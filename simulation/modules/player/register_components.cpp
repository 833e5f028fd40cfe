/*
 * Declares which modules make up the entities for player levels, player settings, the name
 * blacklist, tokens and credits. RegisterSimulationModulesPlayerComponents registers the provider,
 * whose DeclareTemplates then supplies the list.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/ceremonies/feature_ceremony_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {
namespace {

class GameEntityPlayerTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // RewardModule gets no options here, so a player level without any reward row fails to
        // initialize.
        Add(GameEntityTypes::PlayerLevel).With<PlayerLevelDataModule, RewardModule>();
        // Several templates share the type GameSettings; the second argument tells them apart.
        Add(GameEntityTypes::GameSettings, "PLAYER_SETTINGS").With<PlayerSettingsModule>();
        Add(GameEntityTypes::GameSettings, "WORD_BLACKLIST").With<InfoModule, WordBlacklistModule>();
        Add(GameEntityTypes::GameSettings, "PLAYERTOKEN_CATEGORY").With<InfoModule>();
        Add(GameEntityTypes::PlayerToken, "PLAYERTOKEN_COLLECTION")
            .With<InfoModule, PlayerTokenCollectionModule, UnlockabilityModule, FeatureCeremonyModule>();
        Add(GameEntityTypes::Credits).With<CreditModule>();
    }
};

}  // namespace

void RegisterSimulationModulesPlayerComponents() {
    RegisterComponents<GameEntityPlayerTemplateServiceProvider>();
}

}  // namespace Velmora
