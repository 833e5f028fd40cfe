#include "world/placement/free_spot.h"

#include <limits>

#include "core/space/layer_utils.h"
#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/space/space.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr float TurningCosts = 4, HidingCosts = 40, UselessnessCosts = 100;  // cells
constexpr float SeenHeight = 0.5f;  // of the lowest things, such as a flowerbed

bool Fits(const WorldProperty& plot, const WorldBuildingInstance& building, const Vector3Int& anchor,
          int rotation) {
    return std::ranges::all_of(building.PlacementHandle().FootprintCells(), [&](const auto& part) {
        const WorldCellData* cell = plot.FindCell(FootprintCell(anchor, part.offset, rotation));
        return cell && cell->cellState == CellState::Empty;
    });
}

bool Is(const WorldBuildingInstance& building, GameEntityTypes type) {
    return building.Entity() && building.Entity()->Type() == type;
}

// Shops serve the homes on their own lot. This is the share of what a home needs that a lot's shops can't supply. A shop
// misses homes, or at least some that aren't full yet.
float MissingShare(const WorldBuildingInstance& building, const WorldProperty& plot) {
    const auto* needs = building.Entity() ? building.Entity()->GetModule<INeedDependent>() : nullptr;
    if (!needs || !plot.LayerBelow()) return 0;
    const int level = building.Entity()->Require<CardModule>().Level();
    const auto& pools = plot.LayerBelow()->GetNeedPools();
    float wanted = 0, missing = 0;
    bool isWanted = false;
    for (const NeedDependency& need : needs->GetNeedDependencies()) {
        const auto value = static_cast<float>(ValueForLevel(*need.data, level));
        wanted += value;
        const auto pool = pools.find(need.data->NeedUniqueIdT());
        if (pool == pools.end()) {
            missing += value;
            continue;
        }
        const std::uint32_t supply = pool->second.NeedProvided();
        missing += std::max(value - static_cast<float>(supply), 0.0f);
        isWanted |= std::ranges::any_of(pool->second.NeedEntryResidences(), [&](const auto& home) {
            return home.Need().NeedTotalMaxValue() > supply;
        });
    }
    if (!Is(building, GameEntityTypes::Business)) return wanted > 0 ? missing / wanted : 0;
    if (isWanted) return 0;
    const bool hasHomes = std::ranges::any_of(
        plot.Buildings(), [](const auto& other) { return Is(*other, GameEntityTypes::Residential); });
    return hasHomes ? 0.5f : 1;
}

// The share of a place that other buildings hide. The camera comes to those that it doesn't show yet.
float HiddenShare(const WorldProperty& plot, const WorldBuildingInstance& building, const Vector3Int& anchor,
                  int rotation) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return 0;
    const Vector3 towardsCamera = -camera->GetTransform().GetForward();
    const auto cells = building.PlacementHandle().FootprintCells();
    const auto hidden = std::ranges::count_if(cells, [&](const auto& part) {
        const Vector3 place = plot.CellToWorld(FootprintCell(anchor, part.offset, rotation));
        return static_cast<bool>(Application::Current().Get<Space>().Raycast(
            {place + Up * SeenHeight, towardsCamera}, std::numeric_limits<float>::infinity(),
            LayerUtils::MASK_BUILDING));
    });
    return static_cast<float>(hidden) / static_cast<float>(std::max<std::size_t>(cells.size(), 1));
}

}  // namespace

std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const Ref<WorldProperty>& onlyOn, bool isFirst) {
    std::optional<FreeSpot> best;
    float lowestCost = std::numeric_limits<float>::max();
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        if (!plot->IsPropertyOwned() || (onlyOn && plot != onlyOn)) continue;
        const float costs = isFirst ? UselessnessCosts * MissingShare(building, *plot) : 0;
        if (costs >= lowestCost) continue;
        const Quaternion gridRotation = plot->GetTransform().Rotation();
        const int asItIs = WorldBuildingInstance::GetRotationInNewReferential(
            building.PlacementHandle().Rotation(), gridRotation);
        for (const int turn : {0, BuildingPlacementHandle::ROTATION_STEP}) {
            const int rotation = (asItIs + turn) % BuildingPlacementHandle::MAX_ROTATION_ANGLE;
            const Vector3 toCenter = gridRotation * FromEuler({0, rotation, 0}) * building.FootprintCenter();
            for (const WorldCellData& cell : plot->Cells()) {
                const Vector3 center = plot->CellToWorld(cell.cellPosition) + toCenter;
                float cost = glm::distance(center, near) + (turn ? TurningCosts : 0) + costs;
                if (cost >= lowestCost || !Fits(*plot, building, cell.cellPosition, rotation)) continue;
                if (isFirst) cost += HidingCosts * HiddenShare(*plot, building, cell.cellPosition, rotation);
                if (cost >= lowestCost) continue;
                lowestCost = cost;
                best = {plot, cell.cellPosition, rotation, center};
            }
        }
    }
    return best;
}

}  // namespace Velmora
