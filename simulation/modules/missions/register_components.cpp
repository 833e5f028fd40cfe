/*
 * Declares the templates for missions, for the story, chapter and episode levels of the narrative,
 * and for tasks, then registers the three providers. The mission kinds share a common set of
 * modules, which one helper adds before the differing ones are chained on.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/availability_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/narrative_peep_story_module.h"
#include "simulation/modules/missions/task_modules.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

namespace {

// Shortens the ids that consist of the TEMPLATE tag and one further tag. The ids built from a
// text, such as the one for narrative missions, cannot use it.
template <Tag kind>
UniqueId TemplateIdOf() {
    return UniqueId::Create<Tags::TEMPLATE, kind>();
}

class GameEntityMissionTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        AddMission(TemplateIdOf<Tags::Mission>()).With<AvailabilityModule>();
        // Story missions carry the citizens' lines in place of the AvailabilityModule that
        // ordinary missions have.
        AddMission(UniqueId::Create<Tags::TEMPLATE>("NARRATIVE_MISSION")).With<NarrativePeepStoryModule>();
        // Needs nothing beyond the common modules, so the returned template is left as it is.
        AddMission(UniqueId::Create<Tags::TEMPLATE>("TASK_MISSION"));
    }
    // Adds the modules that the three mission kinds have in common and returns the template, so
    // that the caller can chain further modules. A module added here reaches all three kinds.
    // MissionObjectiveModule fails without objective rows, so a mission needs at least one, while
    // its reward may be empty.
    GameEntityTemplate& AddMission(const UniqueId& id) {
        return Add({GameEntityTypes::Mission, id})
            .With<InfoModule, MissionInfoModule, MissionModule, MissionObjectiveModule>()
            .With<RewardModule>(RewardOption::CanBeEmpty);
    }
};

class NarrativeTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // Story, chapter and episode have the same modules and differ just in their template id,
        // so one loop declares them.
        for (const UniqueId& id :
             {TemplateIdOf<Tags::Story>(), TemplateIdOf<Tags::Chapter>(), TemplateIdOf<Tags::Episode>()})
            Add({GameEntityTypes::Narrative, id})
                .With<InfoModule>()
                .With<RewardModule>(RewardOption::CanBeEmpty);
    }
};

class GameEntityTaskTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // Tasks are a type of their own and do not go through AddMission, so changes to the common
        // mission modules leave them alone.
        Add(GameEntityTypes::Task, "TASK").With<InfoModule, TaskDataModule, TaskContentModule>();
    }
};

}  // namespace

void RegisterSimulationModulesMissionsComponents() {
    RegisterComponents<GameEntityMissionTemplateServiceProvider, GameEntityTaskTemplateServiceProvider,
                       NarrativeTemplateServiceProvider>();
}

}  // namespace Velmora
