#pragma once

#include "core/messaging/message.h"
#include "engine/base/ordered_map.h"
#include "simulation/city/need_distribution.h"

namespace Velmora {

class WorldBuildingInstance;

// Who supplies whom on a plot, after a building came or left.
struct NeedDistributionReport : DirectMessage {
    BuildingEvaluatedStatus status = BuildingEvaluatedStatus::Initialization;
    Ref<WorldBuildingInstance> buildingTrigger;
    OrderedMap<Ref<WorldBuildingInstance>, BuildingNeedDistribution> data;
};

}  // namespace Velmora
