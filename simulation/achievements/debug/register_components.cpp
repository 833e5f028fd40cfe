/*
 * Registers the achievements page among the debug pages under PROGRESS:Progression.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/achievements/debug/achievements_menu_page.h"

namespace Velmora {

void RegisterSimulationAchievementsDebugComponents() {
    RegisterDebugPages<AchievementsMenuPage>("PROGRESS:Progression");
}

}  // namespace Velmora
