/*
 * Searches the player's plots for the anchor cell and rotation where a building fits at the lowest
 * costs. FindFreeSpot counts the distance, a surcharge for turning and, for a first spot, what
 * FirstSpotCosts adds; it asks the cheap questions first and drops a spot as soon as it can't win.
 * HasRoomFor uses the same test of the footprint without any costs, and TextForLackOfRoom repeats
 * the search on one plot to tell a full plot from a full city.
 */
#include "world/placement/free_spot.h"

#include <limits>

#include "engine/rendering/camera.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/footprint_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/first_spot_costs.h"
#include "world/placement/use_on_lot.h"

namespace Velmora {

namespace {

// A turned building at a distance of 3 costs 7, so it loses to one 6 away that can stay as it is.
constexpr float TurningCosts = 4;  // cells

bool Fits(const WorldProperty& plot, const std::vector<Vector2Int>& footprint, const Vector3Int& anchor,
          int rotation) {
    return std::ranges::all_of(footprint, [&](const Vector2Int& offset) {
        return plot.IsFree(FootprintCell(anchor, offset, rotation));
    });
}

// Turned to one side or the other, whichever shows the camera the building's front.
int TurnToTheSide(const WorldProperty& plot, int rotation) {
    constexpr int Step = BuildingPlacementHandle::ROTATION_STEP;
    const Ref<Camera> camera = Camera::Main();
    const Vector3 front = plot.GetTransform().Rotation() * FromEuler({0, rotation + Step, 0}) * -Forward;
    const bool isSeen = !camera || glm::dot(front, camera->GetTransform().GetForward()) <= 0;
    // Three steps on instead of one back, since the remainder of a negative angle would be
    // negative.
    return (rotation + (isSeen ? Step : 3 * Step)) % BuildingPlacementHandle::MAX_ROTATION_ANGLE;
}

// On the plot with room where the building brings most.
float MostUse(const WorldCity& city, const WorldBuildingInstance& building) {
    float most = 0;
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        // A plot without room must not set the mark, or the plots that can still be chosen would
        // all look poor beside it.
        if (plot->IsPropertyOwned() && HasRoomFor(*plot, *building.Entity()))
            most = std::max(most, UseOnLot(building.Entity(), *plot));
    }
    return most;
}

FreeSpot SpotAt(const Ref<WorldProperty>& plot, const Vector3Int& cell, int rotation,
                const WorldBuildingInstance& building) {
    // The center lies off the anchor by an offset that turns with the building and then with the
    // plot. Distances are measured from this center, not from the anchor.
    const Vector3 toCenter =
        plot->GetTransform().Rotation() * FromEuler({0, rotation, 0}) * building.FootprintCenter();
    return {plot, cell, rotation, plot->CellToWorld(cell) + toCenter};
}

}  // namespace

std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const SpotSearch& search) {
    std::vector<Vector2Int> footprint;
    for (const auto& part : building.PlacementHandle().FootprintCells()) footprint.push_back(part.offset);
    const float mostUse = search.isFirst ? MostUse(city, building) : 0;
    std::optional<FreeSpot> best;
    float lowestCosts = std::numeric_limits<float>::max();
    for (const auto& [id, plot] : city.GetPropertiesDictionary()) {
        if (!plot->IsPropertyOwned() || (search.onlyOn && plot != search.onlyOn)) continue;
        // Made once for each plot, as its constructor goes through all the cells. Where the
        // building brings nothing on any plot with room, the use is 1, which avoids dividing by
        // zero and adds no costs.
        std::optional<FirstSpotCosts> first;
        if (search.isFirst)
            first.emplace(building, *plot, mostUse > 0 ? UseOnLot(building.Entity(), *plot) / mostUse : 1);
        // Plots may be turned against each other, so the same rotation in the world is another one
        // on each grid.
        const int asItIs = WorldBuildingInstance::GetRotationInNewReferential(
            building.PlacementHandle().Rotation(), plot->GetTransform().Rotation());
        for (const int rotation : {asItIs, TurnToTheSide(*plot, asItIs)}) {
            if (rotation != asItIs && !search.mayTurn) continue;
            for (const WorldCellData& cell : plot->Cells()) {
                const FreeSpot spot = SpotAt(plot, cell.cellPosition, rotation, building);
                const float distance = glm::distance(spot.center, near);
                if (distance > search.within) continue;
                float costs = distance + (rotation == asItIs ? 0 : TurningCosts);
                if (first) costs += first->OfPlace(spot.center);
                // What the neighbours add is never below zero, so a spot that already costs as
                // much as the best can go before its cells are looked up.
                if (costs >= lowestCosts || !Fits(*plot, footprint, spot.cell, rotation)) continue;
                // Passes on what may still be added: 3 if the best costs 10 and this one 7 so far.
                if (first) costs += first->OfNeighbours(spot, lowestCosts - costs);
                // On equal costs the spot found first stays.
                if (costs >= lowestCosts) continue;
                lowestCosts = costs;
                best = spot;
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
        // Counts empty cells wherever they lie. Six scattered ones are enough for a building of
        // six tiles, though it won't fit before others have been moved.
        return lot.IsPropertyOwned() && std::ranges::count_if(lot.Cells(), isEmpty) >= building.TilesCount();
    };
    const Vector3 place = building.FootprintCenterWorld();
    // While there is a spot somewhere, only an owned plot that is full itself gets a text. Without
    // a plot the answer is null.
    if (FindFreeSpot(city, building, place)) {
        const bool isFull =
            plot && plot->IsPropertyOwned() && !FindFreeSpot(city, building, place, {.onlyOn = plot});
        if (!isFull) return nullptr;
        return canMakeRoom(*plot) ? "PLACING_MAKE_ROOM" : "PLACING_NO_ROOM_THERE";
    }
    // Nothing fits anywhere as the city stands, so what matters is whether moving buildings on
    // some owned plot could help.
    const bool canSomewhere = std::ranges::any_of(city.GetPropertiesDictionary(),
                                                  [&](const auto& lot) { return canMakeRoom(*lot.second); });
    return canSomewhere ? "PLACING_MAKE_ROOM" : "PLACING_CITY_FULL";
}

}  // namespace Velmora
