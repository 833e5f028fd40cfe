/*
 * Registers the row and the view together as the components of this folder.
 */
#include "screens/achievements/achievement_row.h"
#include "screens/achievements/achievement_view.h"

namespace Velmora {

void RegisterScreensAchievementsComponents() {
    RegisterComponents<AchievementRow, AchievementView>();
}

}  // namespace Velmora
