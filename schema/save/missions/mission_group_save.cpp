/*
 * Raises records of format 1 to 2 by upgrading each mission's conditions, ignoring other versions.
 */
#include "schema/save/missions/mission_save.h"

namespace Velmora {

void MissionGroupSave::Upgrade(std::uint32_t from) {
    if (from != 1) return;
    for (auto& mission : missionSaves) {
        for (auto& condition : mission.conditionsSave) condition.Upgrade();
    }
    version = 2;
}

}  // namespace Velmora
