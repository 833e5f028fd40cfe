/*
 * Answers a BuildingPlacementShake message by having one impulse source emit at the building's
 * position. The source comes from sizeData, which Describe exposes as a field, and is picked by
 * the longer side of the building.
 */
#include "world/effects/building_placement_shake_controller.h"

#include "engine/rendering/impulse_source.h"
#include "engine/scene/field_kinds.h"
#include "messages/city_visuals.h"

namespace Velmora {

void BuildingPlacementShakeController::SetupCommunicatorCallback() {
    On(&BuildingPlacementShakeController::OnBuildingPlacementShake);
}

void BuildingPlacementShakeController::OnBuildingPlacementShake(const BuildingPlacementShake& landing) {
    const int longest = std::max(landing.buildingSize.x, landing.buildingSize.y);
    // The match is exact: a 2 by 3 building looks for 3, and without an entry for 3 nothing
    // shakes. Going from the back is what lets the later of two equal sizes win.
    const auto entry =
        std::ranges::find(sizeData.rbegin(), sizeData.rend(), longest, &SerializedSizeData::longestSize);
    if (entry != sizeData.rend()) entry->impulseSource->Emit(landing.buildingPos, Up);
}

void BuildingPlacementShakeController::SerializedSizeData::Describe(Description& entry) {
    using Self = SerializedSizeData;
    entry.Add<&Self::longestSize, &Self::impulseSource>();
}

void BuildingPlacementShakeController::Describe(Description& controller) {
    controller.Add<&BuildingPlacementShakeController::sizeData>();
}

}  // namespace Velmora
