/*
 * Adds the page of stored rewards to the developer menu, under Economy.
 */
#include "core/debug/debug_notebook.h"
#include "simulation/rewards/debug/reward_service_menu_page.h"

namespace Velmora {

void RegisterSimulationRewardsDebugComponents() {
    RegisterDebugPages<RewardServiceMenuPage>("ECON:Economy");
}

}  // namespace Velmora
