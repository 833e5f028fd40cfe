#pragma once

namespace Velmora {

struct MissionObjectiveInfos final : MissionObjectiveInfosFields, IUpgradable {
    // Older rows name one target in fields of its own; this moves it into the lists that the game reads.
    void Upgrade() override;
};

}  // namespace Velmora
