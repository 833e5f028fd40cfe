/*
 * Fills each empty target list from its old single field; lists with content stay untouched.
 */
#include "schema/database/mission_objective_infos.h"

namespace Velmora {

void MissionObjectiveInfos::Upgrade() {
    if (targetGoal.empty()) targetGoal.push_back(oldTargetGoal);
    if (targetValue.empty()) targetValue.push_back(oldTargetValue);
    if (targetContext.empty()) targetContext.push_back(oldTargetContext);
}

}  // namespace Velmora
