/*
 * Rates the spots of one plot for a new building. The constructor does what is the same for all
 * spots: it lists the free rooms, and for each cell of the standing buildings the cells from which
 * it would be hidden. OfPlace needs only the spot's center, while OfNeighbours compares a
 * footprint with those lists and casts rays last. The lists aren't refreshed and the building and
 * the plot are held by reference, so an object serves one search and must not outlive either.
 */
#include "world/placement/first_spot_costs.h"

#include <algorithm>
#include <limits>

#include "core/space/layer_utils.h"
#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/space/space.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

namespace {

constexpr float HidingCosts = 40, UselessnessCosts = 200;
constexpr float RoomCosts = 0.6f, FrontCosts = 0.4f;  // never worth another plot
constexpr float LastRoomCosts = 12;                   // for the last place of two by three cells
constexpr float CoveringCosts = 6;                    // for each building that can't be seen any more
constexpr float SeenHeight = 0.5f;                    // of the lowest things, such as a flowerbed
constexpr float UsualHeight = 2.5f;                   // a new building's model isn't loaded yet

std::vector<Vector3Int> CellsOf(const WorldBuildingInstance& building, const Vector3Int& anchor,
                                int rotation) {
    std::vector<Vector3Int> cells;
    for (const auto& part : building.PlacementHandle().FootprintCells())
        cells.push_back(FootprintCell(anchor, part.offset, rotation));
    return cells;
}

// How far in front of the middle of its plot a place lies, where it would hide what comes behind it.
float FrontOf(const WorldProperty& plot, const Vector3& place) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return 0;
    const Vector3 forward = camera->GetTransform().GetForward();
    // The tiny addition gives normalize a length to divide by when the camera looks straight down.
    const Vector2 away = glm::normalize(Vector2(forward.x, forward.z) + Vector2(1e-6f));
    const Vector3 offset = place - plot.BoundsCenter();
    // Positive on the camera's side: 5 in front of the middle costs 5 * 0.4 = 2, and 5 behind it
    // takes 2 off.
    return -glm::dot(away, {offset.x, offset.z});
}

}  // namespace

FirstSpotCosts::FirstSpotCosts(const WorldBuildingInstance& building, const WorldProperty& plot, float use)
    : building(building), plot(plot), use(use) {
    FindRoom();
    // For a decoration the list stays empty, so hiding its neighbours costs nothing.
    if (building.Entity()->Type() != GameEntityTypes::Decoration) FindSeenCells();
}

float FirstSpotCosts::OfPlace(const Vector3& center) const {
    // A plot where the building brings three quarters of the best costs 200 * 0.25 = 50.
    return UselessnessCosts * (1 - use) + FrontCosts * FrontOf(plot, center);
}

float FirstSpotCosts::OfNeighbours(const FreeSpot& spot, float limit) const {
    const Cells footprint = CellsOf(building, spot.cell, spot.rotation);
    const float costs = CostsOfRoom(footprint) + CoveringCosts * ShareOfOthersHidden(footprint);
    // Rays are the dear part, so they are cast only while the spot can still win. Otherwise the
    // sum lacks their share, but is already enough for the caller to drop the spot.
    return costs < limit ? costs + HidingCosts * ShareHiddenByOthers(footprint) : costs;
}

void FirstSpotCosts::FindRoom() {
    const auto addIfFree = [&](std::vector<Room>& rooms, const Vector3Int& corner, int width, int depth) {
        // Goes row by row: with a width of 2, i = 3 is the cell at x 1, z 1.
        for (int i = 0; i < width * depth; ++i) {
            if (!plot.IsFree(corner + Vector3Int(i % width, 0, i / width))) return;
        }
        rooms.push_back({corner, width, depth});
    };
    // Rooms overlap on purpose. Three by three free cells hold four small squares and a large one:
    // a single cell in the middle takes all five and costs 3, one in a corner takes two and costs
    // 1.2.
    for (const WorldCellData& cell : plot.Cells()) {
        addIfFree(squares, cell.cellPosition, 2, 2);
        addIfFree(squares, cell.cellPosition, 3, 3);
        addIfFree(oblongs, cell.cellPosition, 2, 3);
        addIfFree(oblongs, cell.cellPosition, 3, 2);
    }
}

void FirstSpotCosts::FindSeenCells() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vector3 towardsCamera = -camera->GetTransform().GetForward();
    for (const Ref<WorldBuildingInstance>& other : plot.Buildings()) {
        const Cells cells = CellsOf(*other, other->CellPos(), other->PlacementHandle().RotationState());
        for (const Vector3Int& cell : cells) {
            SeenCell& seen = seenCells.emplace_back(1 / static_cast<float>(cells.size()));
            const Vector3 place = plot.CellToWorld(cell);
            // Gives the heights 0, 0.5, 1 and 1.5. Dividing by the upward part makes each step
            // along the line of sight rise by just that height. The same cell may come twice,
            // which does no harm, as only a match counts.
            for (float height = 0; height < UsualHeight - SeenHeight; height += SeenHeight)
                seen.inFront.push_back(plot.WorldToCell(place + towardsCamera * (height / towardsCamera.y)));
        }
    }
}

bool FirstSpotCosts::Room::Meets(const Cells& footprint) const {
    return std::ranges::any_of(footprint, [&](const Vector3Int& cell) {
        const int x = cell.x - corner.x, z = cell.z - corner.z;
        return x >= 0 && z >= 0 && x < width && z < depth;
    });
}

float FirstSpotCosts::CostsOfRoom(const Cells& footprint) const {
    const auto isTaken = [&](const Room& room) { return room.Meets(footprint); };
    const float costs = RoomCosts * static_cast<float>(std::ranges::count_if(squares, isTaken));
    // Without the first test a plot that has no such place left would count as losing its last
    // one, since all_of holds for an empty list.
    const bool isLast = !oblongs.empty() && std::ranges::all_of(oblongs, isTaken);
    return isLast ? costs + LastRoomCosts : costs;
}

// In buildings: two that are half hidden count as one.
float FirstSpotCosts::ShareOfOthersHidden(const Cells& footprint) const {
    float hidden = 0;
    for (const SeenCell& seen : seenCells) {
        // A cell counts once, however many cells of the footprint stand in front of it.
        if (std::ranges::find_first_of(seen.inFront, footprint) != seen.inFront.end()) hidden += seen.share;
    }
    return hidden;
}

// Asks the world, since the models count here. The camera comes to spots that it doesn't show yet.
float FirstSpotCosts::ShareHiddenByOthers(const Cells& footprint) const {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || footprint.empty()) return 0;
    const Vector3 towardsCamera = -camera->GetTransform().GetForward();
    const auto hidden = std::ranges::count_if(footprint, [&](const Vector3Int& cell) {
        return static_cast<bool>(Application::Current().Get<Space>().Raycast(
            {plot.CellToWorld(cell) + Up * SeenHeight, towardsCamera}, std::numeric_limits<float>::infinity(),
            LayerUtils::MASK_BUILDING));
    });
    // Two hidden cells of four give 0.5, which costs 20.
    return static_cast<float>(hidden) / static_cast<float>(footprint.size());
}

}  // namespace Velmora
