#include "world/placement/free_spot.h"

#include <limits>

#include "core/space/layer_utils.h"
#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/space/space.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr float TurningCosts = 4, HidingCosts = 40, UselessnessCosts = 100;  // cells
constexpr float RoomCosts = 0.6f, FrontCosts = 0.4f;                         // never worth another plot
constexpr float LastRoomCosts = 12;  // for the last place of two by three cells
constexpr float CoveringCosts = 6;   // for each building that can't be seen any more
constexpr float SeenHeight = 0.5f;   // of the lowest things, such as a flowerbed
constexpr float UsualHeight = 2.5f;  // a new building's model isn't loaded yet

bool IsFree(const WorldProperty& plot, const Vector3Int& position) {
    const WorldCellData* cell = plot.FindCell(position);
    return cell && cell->cellState == CellState::Empty;
}

std::vector<Vector3Int> CellsOf(const WorldBuildingInstance& building, const Vector3Int& anchor,
                                int rotation) {
    std::vector<Vector3Int> cells;
    for (const auto& part : building.PlacementHandle().FootprintCells())
        cells.push_back(FootprintCell(anchor, part.offset, rotation));
    return cells;
}

bool Fits(const WorldProperty& plot, const std::vector<Vector2Int>& footprint, const Vector3Int& anchor,
          int rotation) {
    return std::ranges::all_of(footprint, [&](const Vector2Int& offset) {
        return IsFree(plot, FootprintCell(anchor, offset, rotation));
    });
}

bool Is(const WorldBuildingInstance& building, GameEntityTypes type) {
    return building.Entity() && building.Entity()->Type() == type;
}

// What makes shops better helps a home that they can't fill yet.
float MissingShareOfPark(const WorldProperty& plot) {
    bool hasShop = false;
    for (const auto& [id, pool] : plot.LayerBelow()->GetNeedPools()) {
        const std::uint32_t supply = pool.NeedProvided();
        hasShop |= supply > 0;
        if (supply > 0 && std::ranges::any_of(pool.NeedEntryResidences(), [&](const auto& home) {
                return home.Need().NeedTotalMaxValue() > supply;
            }))
            return 0;
    }
    return hasShop ? 0.5f : 1;
}

// Shops serve the homes on their own lot. This is the share of what a home needs that a lot's shops can't supply. A shop
// misses homes, or at least some that aren't full yet.
float MissingShare(const WorldBuildingInstance& building, const WorldProperty& plot) {
    if (!building.Entity() || !plot.LayerBelow()) return 0;
    if (Is(building, GameEntityTypes::Decoration)) return MissingShareOfPark(plot);
    const auto* needs = building.Entity()->GetModule<INeedDependent>();
    if (!needs) return 0;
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

// The free squares of a plot, on which further buildings may come.
class FreeSquares {
public:
    explicit FreeSquares(const WorldProperty& plot) {
        for (const WorldCellData& cell : plot.Cells()) {
            for (const int size : {2, 3}) {
                if (IsFree(plot, cell.cellPosition, size, size))
                    squares.push_back({cell.cellPosition, size, size});
            }
            for (const auto& [width, depth] : {std::pair(2, 3), std::pair(3, 2)}) {
                if (IsFree(plot, cell.cellPosition, width, depth))
                    oblongs.push_back({cell.cellPosition, width, depth});
            }
        }
    }

    // How many a building on these cells would take.
    int TakenBy(const std::vector<Vector3Int>& footprint) const {
        return static_cast<int>(
            std::ranges::count_if(squares, [&](const Area& area) { return area.Meets(footprint); }));
    }

    // Whether no building of two by three would fit any more.
    bool IsLastRoomTakenBy(const std::vector<Vector3Int>& footprint) const {
        return !oblongs.empty() &&
               std::ranges::all_of(oblongs, [&](const Area& area) { return area.Meets(footprint); });
    }

private:
    struct Area {
        bool Meets(const std::vector<Vector3Int>& footprint) const {
            return std::ranges::any_of(footprint, [&](const Vector3Int& cell) {
                const int x = cell.x - corner.x, z = cell.z - corner.z;
                return x >= 0 && z >= 0 && x < width && z < depth;
            });
        }

        Vector3Int corner;
        int width, depth;
    };

    static bool IsFree(const WorldProperty& plot, const Vector3Int& corner, int width, int depth) {
        for (int i = 0; i < width * depth; ++i) {
            if (!Velmora::IsFree(plot, corner + Vector3Int(i % width, 0, i / width))) return false;
        }
        return true;
    }

    std::vector<Area> squares, oblongs;
};

// The buildings of a plot, as the camera sees them before there is a new one.
class SeenBuildings {
public:
    explicit SeenBuildings(const WorldProperty& plot) {
        const Ref<Camera> camera = Camera::Main();
        if (!camera) return;
        const Vector3 towardsCamera = -camera->GetTransform().GetForward();
        for (const Ref<WorldBuildingInstance>& each : plot.Buildings()) {
            const auto cells = CellsOf(*each, each->CellPos(), each->PlacementHandle().RotationState());
            for (const Vector3Int& cell : cells) {
                Part& part = parts.emplace_back(1 / static_cast<float>(cells.size()));
                const Vector3 place = plot.CellToWorld(cell);
                for (float height = 0; height < UsualHeight - SeenHeight; height += SeenHeight)
                    part.inFront.push_back(
                        plot.WorldToCell(place + towardsCamera * (height / towardsCamera.y)));
            }
        }
    }

    // How many a building on these cells would hide.
    float HiddenBy(const std::vector<Vector3Int>& footprint) const {
        float hidden = 0;
        for (const Part& part : parts) {
            if (std::ranges::find_first_of(part.inFront, footprint) != part.inFront.end())
                hidden += part.share;
        }
        return hidden;
    }

private:
    struct Part {
        float share;  // of its building
        std::vector<Vector3Int> inFront;
    };

    std::vector<Part> parts;
};

// How far in front of the middle of its plot a place lies, where it would hide what comes behind it.
float FrontOf(const WorldProperty& plot, const Vector3& place) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return 0;
    const Vector3 forward = camera->GetTransform().GetForward();
    const Vector2 away = glm::normalize(Vector2(forward.x, forward.z) + Vector2(1e-6f));
    const Vector3 offset = place - plot.BoundsCenter();
    return -glm::dot(away, {offset.x, offset.z});
}

// Of the two turns to the side, the one that shows the camera the building's front.
int TurnToTheSide(const Quaternion& rotation) {
    constexpr int Step = BuildingPlacementHandle::ROTATION_STEP;
    const Ref<Camera> camera = Camera::Main();
    const Vector3 front = rotation * FromEuler({0, Step, 0}) * -Forward;
    const bool isSeen = !camera || glm::dot(front, camera->GetTransform().GetForward()) <= 0;
    return isSeen ? Step : BuildingPlacementHandle::MAX_ROTATION_ANGLE - Step;
}

}  // namespace

std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const Ref<WorldProperty>& onlyOn, bool isFirst,
                                     float within) {
    std::vector<Vector2Int> footprint;
    for (const auto& part : building.PlacementHandle().FootprintCells()) footprint.push_back(part.offset);
    std::optional<FreeSpot> best;
    float lowestCost = std::numeric_limits<float>::max();
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        if (!plot->IsPropertyOwned() || (onlyOn && plot != onlyOn)) continue;
        const float costs = isFirst ? UselessnessCosts * MissingShare(building, *plot) : 0;
        if (costs >= lowestCost) continue;
        const std::optional<FreeSquares> squares = isFirst ? std::optional<FreeSquares>(*plot) : std::nullopt;
        const bool canHide = isFirst && !Is(building, GameEntityTypes::Decoration);
        const std::optional<SeenBuildings> others =
            canHide ? std::optional<SeenBuildings>(*plot) : std::nullopt;
        const Quaternion gridRotation = plot->GetTransform().Rotation();
        const int asItIs = WorldBuildingInstance::GetRotationInNewReferential(
            building.PlacementHandle().Rotation(), gridRotation);
        for (const int turn : {0, TurnToTheSide(gridRotation * FromEuler({0, asItIs, 0}))}) {
            const int rotation = (asItIs + turn) % BuildingPlacementHandle::MAX_ROTATION_ANGLE;
            const Vector3 toCenter = gridRotation * FromEuler({0, rotation, 0}) * building.FootprintCenter();
            for (const WorldCellData& cell : plot->Cells()) {
                const Vector3 center = plot->CellToWorld(cell.cellPosition) + toCenter;
                const float distance = glm::distance(center, near);
                if (distance > within) continue;
                float cost = distance + (turn ? TurningCosts : 0) + costs;
                if (isFirst) cost += FrontCosts * FrontOf(*plot, center);
                if (cost >= lowestCost || !Fits(*plot, footprint, cell.cellPosition, rotation)) continue;
                if (isFirst) {
                    const auto cells = CellsOf(building, cell.cellPosition, rotation);
                    cost += RoomCosts * static_cast<float>(squares->TakenBy(cells));
                    if (squares->IsLastRoomTakenBy(cells)) cost += LastRoomCosts;
                    if (others) cost += CoveringCosts * others->HiddenBy(cells);
                }
                if (cost >= lowestCost) continue;
                if (isFirst) cost += HidingCosts * HiddenShare(*plot, building, cell.cellPosition, rotation);
                if (cost >= lowestCost) continue;
                lowestCost = cost;
                best = {plot, cell.cellPosition, rotation, center};
            }
        }
    }
    return best;
}

Ref<WorldProperty> OwnPlotAt(const WorldCity& city, const Vector3& place) {
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        if (plot->IsPropertyOwned() && plot->FindCell(plot->WorldToCell(place))) return plot;
    }
    return nullptr;
}

bool HasRoomFor(const WorldProperty& plot, const GameEntity& card) {
    const std::vector<Vector2Int>& footprint = card.Require<FootprintModule>().Footprint();
    return std::ranges::any_of(plot.Cells(), [&](const WorldCellData& anchor) {
        return Fits(plot, footprint, anchor.cellPosition, 0) ||
               Fits(plot, footprint, anchor.cellPosition, BuildingPlacementHandle::ROTATION_STEP);
    });
}

const char* TextForLackOfRoom(const WorldCity& city, const WorldBuildingInstance& building,
                              const Ref<WorldProperty>& plot) {
    const auto canMakeRoom = [&](const WorldProperty& lot) {
        const auto isEmpty = [](const WorldCellData& cell) { return cell.cellState == CellState::Empty; };
        return lot.IsPropertyOwned() && std::ranges::count_if(lot.Cells(), isEmpty) >= building.TilesCount();
    };
    const Vector3 place = building.FootprintCenterWorld();
    if (FindFreeSpot(city, building, place)) {
        const bool isFull = plot && plot->IsPropertyOwned() && !FindFreeSpot(city, building, place, plot);
        if (!isFull) return nullptr;
        return canMakeRoom(*plot) ? "PLACING_MAKE_ROOM" : "PLACING_NO_ROOM_THERE";
    }
    const bool canSomewhere = std::ranges::any_of(city.GetPropertiesDictionary(),
                                                  [&](const auto& lot) { return canMakeRoom(*lot.second); });
    return canSomewhere ? "PLACING_MAKE_ROOM" : "PLACING_CITY_FULL";
}

}  // namespace Velmora
