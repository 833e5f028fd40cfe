/*
 * Registers MissionGivers as a record kind under the ending .settings.yaml.
 */
#include "engine/assets/records.h"
#include "screens/missions/mission_givers.h"

namespace Velmora {

void RegisterScreensMissionsAssets(Assets& assets) {
    AddRecordKind<MissionGivers>(assets, ".settings.yaml");
}

}  // namespace Velmora
