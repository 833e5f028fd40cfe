#include "world/placement/free_spot.h"

#include <limits>

#include "simulation/entities/game_entity.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr float TurningCosts = 4, UselessnessCosts = 1000;  // cells

bool Fits(const WorldProperty& plot, const WorldBuildingInstance& building, const Vector3Int& anchor,
          int rotation) {
    return std::ranges::all_of(building.PlacementHandle().FootprintCells(), [&](const auto& part) {
        const WorldCellData* cell = plot.FindCell(FootprintCell(anchor, part.offset, rotation));
        return cell && cell->cellState == CellState::Empty;
    });
}

bool Is(const WorldBuildingInstance& building, Tag kind) {
    return building.Entity() && building.Entity()->ContentId().Is(kind);
}

// A shop serves the houses on its own lot.
bool IsOfUse(const WorldBuildingInstance& building, const WorldProperty& plot) {
    return !Is(building, Tags::Business) || std::ranges::any_of(plot.Buildings(), [](const auto& other) {
        return Is(*other, Tags::Residential);
    });
}

}  // namespace

std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const Ref<WorldProperty>& onlyOn, bool wantsUse) {
    std::optional<FreeSpot> best;
    float lowestCost = std::numeric_limits<float>::max();
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        if (!plot->IsPropertyOwned() || (onlyOn && plot != onlyOn)) continue;
        const float costs = !wantsUse || IsOfUse(building, *plot) ? 0 : UselessnessCosts;
        if (costs >= lowestCost) continue;
        const Quaternion gridRotation = plot->GetTransform().Rotation();
        const int asItIs = WorldBuildingInstance::GetRotationInNewReferential(
            building.PlacementHandle().Rotation(), gridRotation);
        for (const int turn : {0, BuildingPlacementHandle::ROTATION_STEP}) {
            const int rotation = (asItIs + turn) % BuildingPlacementHandle::MAX_ROTATION_ANGLE;
            const Vector3 toCenter = gridRotation * FromEuler({0, rotation, 0}) * building.FootprintCenter();
            for (const WorldCellData& cell : plot->Cells()) {
                const Vector3 center = plot->CellToWorld(cell.cellPosition) + toCenter;
                const float cost = glm::distance(center, near) + (turn ? TurningCosts : 0) + costs;
                if (cost >= lowestCost || !Fits(*plot, building, cell.cellPosition, rotation)) continue;
                lowestCost = cost;
                best = {plot, cell.cellPosition, rotation, center};
            }
        }
    }
    return best;
}

}  // namespace Velmora
