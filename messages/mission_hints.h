#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class WorldBuildingInstance;

// A building with a need that the running mission is about.
struct MissionNeedHint {
    UniqueId cityId;
    UniqueId propertyId;
    UniqueId buildingId;
    UniqueId needId;
    float needFillAmount = 0;  // 1 or more: it has what the mission asks for
};
struct RefreshMissionHints : DirectMessage {
    std::vector<MissionNeedHint> missionNeedHints;
};

// Citizens keep quiet on the properties that carry hints.
struct RefreshPeepThoughtsBlockedByHints : DirectMessage {
    std::vector<UniqueId> blockedProperties;
};

// The hints with their places in the world, for the bubbles.
struct MissionNeedHintBuildingBounds {
    UniqueId buildingId;
    Bounds bounds;
    UniqueId needId;
    float needFillAmount = 0;
    Ref<WorldBuildingInstance> worldBuildingInstance;
};
struct RefreshMissionHintVisuals : DirectMessage {
    std::vector<MissionNeedHintBuildingBounds> missionNeedHintBuildingBounds;
};

}  // namespace Velmora
