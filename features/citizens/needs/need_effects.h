#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class WorldBuildingInstance;
class WorldProperty;
struct NeedDistributionReport;

// Where a trail flies to.
struct NeedTargetLocation {
    Ref<WorldBuildingInstance> instance;
    Vector3 position{0, 0, 0};
    bool animatedWhenReached = false;  // the building lights up
    bool maxNeedReached = false;       // and celebrates
};

// One icon over a building.
struct NeedEffect {
    int turn = 0;     // the needs of one event take turns
    UniqueId needId;  // empty for the bonus of a decoration
    Vector3 position{0, 0, 0};
    int value = 0;
    std::vector<NeedTargetLocation> targets;
};

// The icons that show how needs flow within a lot. Each is about the report's trigger.
namespace NeedEffects {

std::vector<NeedEffect> OfPlacing(const NeedDistributionReport& report);
std::vector<NeedEffect> OfSelecting(const NeedDistributionReport& report);
std::vector<NeedEffect> OfRemovingBusiness(const NeedDistributionReport& report);
std::vector<NeedEffect> OfRemovingDecoration(const NeedDistributionReport& report);

// What the lot would gain if the building in the hand were put there, or would lose without it. The lot's own
// values stay as they are.
std::vector<NeedEffect> OfArriving(WorldBuildingInstance& building, const WorldProperty& lot);
std::vector<NeedEffect> OfLeaving(WorldBuildingInstance& building, const WorldProperty& lot);

}  // namespace NeedEffects

}  // namespace Velmora
