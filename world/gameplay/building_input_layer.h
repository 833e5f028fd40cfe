#pragma once

#include "core/space/layer_utils.h"
#include "services/input/input_layer.h"

namespace Velmora {

class WorldBuildingInstance;

// Fingers on a building: one that stands, or the one in the player's hand.
class BuildingInputLayer : public ColliderInputLayer {
public:
    BuildingInputLayer()
        : ColliderInputLayer({LayerUtils::LAYER_BUILDING, LayerUtils::LAYER_BUILDING_GHOST}) {}

    int Priority() const override { return 10; }
};

Ref<WorldBuildingInstance> BuildingAt(const RaycastHit& hit);
// Tells the player how to get a landmark that is still locked.
void ShowLockedBuilding(const WorldBuildingInstance& building);
// What comes with a lot stays where it is until the lot is bought. Tells the player so.
bool MayBeMoved(const WorldBuildingInstance& building);

}  // namespace Velmora
