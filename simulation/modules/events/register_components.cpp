/*
 * Declares the templates for events, their brackets and the settings of computer players, and
 * registers the three providers that hold them. Every template here includes InfoModule, whose
 * Initialize fails without a BasicInfos row, so these entities need one besides their own rows.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/events/bot_modules.h"
#include "simulation/modules/events/event_modules.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

class GameEntityEventTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // EventModule and EventParameterModule join their rows as optional, so an event without
        // brackets or a parameter still fits this template.
        Add(GameEntityTypes::Event)
            .With<InfoModule, EventModule, EventParameterModule, UnlockabilityModule>();
        Add(GameEntityTypes::EventBracket).With<InfoModule, BracketModule>();
    }
};

class GameEntityBotSettingsTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::GameSettings, "BOT_SETTINGS").With<InfoModule, BotSettingsModule>();
    }
};

// Behaviour, selection and settings share the BotBehaviour entity type and differ in the kind tag
// of their template id.
class LeaderboardBotTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Declare<Tags::BOTBEHAVIOUR, LeaderboardBotBehaviourModule>();
        Declare<Tags::BOTSELECTION, LeaderboardBotSelectionModule>();
        Declare<Tags::BOTSETTINGS, LeaderboardBotSettingModule>();
    }

    // Builds one template from a kind tag and the module that goes with it, so that the three ids
    // keep the same shape.
    template <Tag kind, class M>
    void Declare() {
        // The expression depends on the template parameters, so the word template is needed before
        // With; otherwise the compiler would read the angle bracket as a comparison.
        Add({GameEntityTypes::BotBehaviour, UniqueId::Create<Tags::TEMPLATE, kind, Tags::LEADERBOARD>()})
            .template With<InfoModule, M>();
    }
};

}  // namespace

void RegisterSimulationModulesEventsComponents() {
    RegisterComponents<GameEntityEventTemplateServiceProvider, GameEntityBotSettingsTemplateServiceProvider,
                       LeaderboardBotTemplateServiceProvider>();
}

}  // namespace Velmora
