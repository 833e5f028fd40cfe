/*
 * Draws the achievements grouped by category and lets a tester complete the current tier. Draw
 * walks the categories and filters the handler's tasks for each, and DrawAchievement shows one
 * task as a button or a label, depending on its state.
 */
#include "simulation/achievements/debug/achievements_menu_page.h"

#include "core/debug/private_member.h"
#include "engine/base/enum.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/missions/task_modules.h"

namespace Velmora {

namespace {

// These reach into private members of TasksHandler, so renaming one there breaks this page.
PRIVATE_MEMBER(AchievementsOf, TasksHandler, taskGameEntities)
PRIVATE_MEMBER(CurrentTier, TasksHandler, EvaluateCurrentAchievementStateAndTier)

void DrawAchievement(TasksHandler& tasks, const GameEntity& achievement, DebugMenuContext& context) {
    const auto& tiers = achievement.Require<TaskContentModule>().TierMissions();
    if (tiers.empty()) return;
    const UniqueId& id = achievement.ContentId();
    const auto [state, tier] = CurrentTier(tasks, tiers);
    const std::string place = Format("{0}, tier {1} of {2}", id.Name(), tier, tiers.size());
    // Just a tier in progress gets the button; in any other state the page names the state
    // instead.
    if (state != TaskState::InProgress)
        context.AddLabel(Format("{0}: {1}", place, EnumName(state)));
    else if (context.AddButton(id.RawValue(), "Complete " + place))
        tasks.DebugCompleteLatestMission(id, tier);
}

}  // namespace

void AchievementsMenuPage::Draw(AchievementsService& service, DebugMenuContext& context) {
    AchievementsServiceProvider* provider = service.GetFirstValidProvider();
    if (!provider) return context.AddError("There is no provider");
    TasksHandler& tasks = provider->Tasks();
    // Tasks are added after the feature is switched on, so an empty map is read as switched off.
    if (AchievementsOf(tasks).empty()) return context.AddLabel("The backend has switched the feature off");
    for (const UniqueId& category : AchievementsServiceProvider::FiltersToUse()) {
        const auto open = context.AddCategory(category.RawValue());
        // The tasks of a closed category aren't drawn.
        if (!open) continue;
        for (const auto& [id, achievement] : AchievementsOf(tasks)) {
            if (AchievementsServiceProvider::GetAchievementCategory(id) == category)
                DrawAchievement(tasks, *achievement, context);
        }
    }
}

}  // namespace Velmora
