/*
 * Works out where a building stands on a plot's grid and, while it is being moved, whether its
 * footprint fits there. The followed ground point and the pivot give the anchor's position, that
 * position gives the cell, and the cell with the rotation picks the plot cells to test. The grid
 * detector reports when another grid is underneath, which swaps the plot used for the test and
 * converts the rotation. The placement handle holds the rotation, the grid and the status of the
 * footprint cells. The detector is made in OnCreated, so footprint setup and placement can only
 * come after it.
 */
#include "world/city/world_building_instance.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "core/ids/field_kinds.h"
#include "core/messaging/message_service.h"
#include "core/scene/transform_extensions.h"
#include "engine/scene/field_kinds.h"
#include "messages/world.h"
#include "simulation/city/simulation_building.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/footprint_module.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_city.h"
#include "world/city/world_neighbourhood.h"
#include "world/city/world_property.h"
#include "world/grid/grid_detector.h"

namespace Velmora {

void WorldBuildingInstance::Describe(Description& building) {
    building.Add("savedUniqueId", &WorldBuildingInstance::uniqueId);
}

void WorldBuildingInstance::OnCreated() {
    groundPosition = GetTransform().Position();
    gridDetector = &CreateEmptyChild(Object(), "FootprintGridDetector").Add<FootprintGridDetector>();
    // The building depends on itself until OnStart clears the entry, so PlacementValidity can't
    // report Success before then.
    SetValidityDependency(*this);
}

void WorldBuildingInstance::SetupFor(std::shared_ptr<GameEntity> buildingEntity) {
    entity = std::move(buildingEntity);
    for (const Ref<IIdentifiable>& part : Object().GetAll<IIdentifiable>())
        part->SetUniqueId(entity->ContentId());
    // Comes last because it uses the detector from OnCreated and the entity stored above.
    SetupFootprint(entity->Require<FootprintModule>());
}

void WorldBuildingInstance::SetupFootprint(const FootprintModule& footprint) {
    SetupFootprint(footprint.Footprint(), footprint.GetFootprintSize());
}

void WorldBuildingInstance::SetupFootprint(std::span<const Vector2Int> offsets, const Vector2Int& size) {
    placementHandle.SetFootprintCells(offsets);
    // The grid lies flat, so the size's y becomes the world's z: a size of (2, 3) is stored as (2,
    // 0, 3).
    footprintSize = Vector3(size.x, 0, size.y);
    gridDetector->Init([this](Ref<SceneObject> grid) { UpdateGridObject(grid); }, offsets);
    gridDetector->SetAllowDetectionCallback(false);
    // Grid changes are ignored while the building stands; EnterBuildingPlacement switches them on
    // and ExitBuildingPlacement off again.
    gridDetector->SetAllowChangeCallback(false);
}

// --- simulation ---

Ref<IBuilding> WorldBuildingInstance::InLayerBelow() const {
    return layerSimulation;
}

// The first call builds the simulation from the entity and the number of footprint cells, so
// SetupFor has to come before it. It also replaces whatever layer SetLayerBelow had set. Later
// calls return the same object, and ownSimulation keeps it alive.
const std::shared_ptr<SimulationBuilding>& WorldBuildingInstance::GetValidSimulation() {
    if (!ownSimulation) {
        ownSimulation = std::make_shared<SimulationBuilding>();
        ownSimulation->Init(entity, TilesCount());
        layerSimulation = ownSimulation.get();
    }
    return ownSimulation;
}

bool WorldBuildingInstance::IsUnlocked() {
    return GetValidSimulation()->IsUnlocked();
}

bool WorldBuildingInstance::IsLandmark() {
    return GetValidSimulation()->IsLandmark();
}

// --- place ---

Vector3 WorldBuildingInstance::FootprintCenter() const {
    // Not rotated: callers that need a world offset apply the handle's rotation themselves, as
    // FootprintCenterWorld does.
    return footprintSize * 0.5f - SimpleGrid::CELL_CENTER;
}

Vector3 WorldBuildingInstance::FootprintCenterWorld() const {
    return Position() + placementHandle.Rotation() * FootprintCenter();
}

// Takes the turned pivot off the followed point, then snaps by going to a cell and back.
// Unrotated, a ground point of (5, 0, 5) with a pivot of (1, 0, 1) gives (4, 0, 4) before
// snapping. Without a grid that raw value is the result.
Vector3 WorldBuildingInstance::Position() const {
    const Vector3 position = groundPosition + WorldPivot();
    const Ref<ISimpleGrid>& grid = placementHandle.GetSimpleGrid();
    return grid ? grid->CellToWorld(grid->WorldToCell(position)) : position;
}

Vector3 WorldBuildingInstance::GetCellWorldPosition() const {
    return placementWorldProperty->CellToWorld(cellPos);
}

// With the pivot at zero, groundPosition is the anchor itself. The cell is written directly, so no
// BuildingMovedOnGrid goes out, and the scene object stays where it is until something moves it.
void WorldBuildingInstance::SetPosition(const Vector3Int& cell, int rotation) {
    cellPos = cell;
    pivot = {0, 0, 0};
    groundPosition = property->CellToWorld(cell);
    placementHandle.SetRotationState(rotation);
    placementHandle.SetRestingRotation(property->GetTransform().Rotation());
}

void WorldBuildingInstance::JumpToPosition() {
    GetTransform().SetPosition(Position());
    GetTransform().SetRotation(placementHandle.Rotation());
}

void WorldBuildingInstance::StartPlaced() {
    buildingState = WorldBuildingState::Placed;
    placementValidity = PlacementTestResult::BuildingNotInPlacement;  // so that lifting it tells its plot
    Object().SetParent(property ? property->InstanceParent().TryGet() : nullptr);
}

// --- in the player's hand ---

void WorldBuildingInstance::EnterBuildingPlacement() {
    // Kept so that ExitBuildingPlacement can tell a real move from a building put back where it
    // was.
    originalBuildingPosition = Position();
    buildingState = WorldBuildingState::Placement;
    gridDetector->SetAllowChangeCallback(true);
    Object().SetParent(nullptr);
    if (entity) OnBuildingReleased();
}

void WorldBuildingInstance::ExitBuildingPlacement() {
    gridDetector->SetAllowChangeCallback(false);
    StartPlaced();
    // StartPlaced has already run, so a building that didn't move is still placed properly; just
    // the message is left out. The small tolerance absorbs rounding errors.
    if (!entity || glm::distance(Position(), originalBuildingPosition) < 0.001f) return;
    GameActionMessage::Broadcast<Tags::BuildingPositionChanged>(
        Bus(), {entity->Require<CardModule>().GetExtendedId()});
}

void WorldBuildingInstance::SetPivot(BuildingPivot kind, const Vector3& worldPoint) {
    // Read before the switch, because Position() depends on the pivot that is about to change.
    const Vector3 position = Position();
    switch (kind) {
        case BuildingPivot::Exact:
            pivot = {0, 0, 0};
            break;
        case BuildingPivot::Center:
            pivot = FootprintCenter();
            break;
        case BuildingPivot::Calculate:
            // The offset is turned back into the building's own axes, since WorldPivot applies the
            // rotation again. That way the same spot of the building stays under the finger after
            // a turn.
            pivot = glm::inverse(placementHandle.Rotation()) * (worldPoint - position);
            break;
        case BuildingPivot::CalculateCenter:
            pivot = FootprintCenter();
            // WorldPivot already uses the new pivot here, so the order of these two lines matters.
            // Unrotated, with an anchor at (4, 0, 4) and a centre of (1, 0, 0), the ground becomes
            // (5, 0, 4), from which Position() gets (4, 0, 4) again.
            groundPosition = position - WorldPivot();
            break;
    }
}

void WorldBuildingInstance::OnBuildingReleased() {
    SetPivot(BuildingPivot::CalculateCenter);
    placementHandle.ActivateSnapping();
}

void WorldBuildingInstance::UpdatePosition(const Vector3& ground) {
    groundPosition = ground;
    RefreshCellPosition();
}

void WorldBuildingInstance::MoveBuildingToPosition(const Vector3& ground) {
    groundPosition = ground;
    RefreshFootprint();
}

void WorldBuildingInstance::RefreshFootprint() {
    // The test reads cellPos, so the cell has to be brought up to date first.
    RefreshCellPosition();
    SetPlacementValidity(GetFootprintCellStatus());
}

void WorldBuildingInstance::RotateBuilding() {
    placementHandle.AdvanceRotationState();
    // A turn swings the anchor around the pivot, so the cell may change as well as the rotation.
    RefreshFootprint();
}

void WorldBuildingInstance::SetBuildingRotation(int rotation) {
    placementHandle.SetRotationState(rotation);
    SetPlacementValidity(GetFootprintCellStatus());
}

void WorldBuildingInstance::RevertBuildingToPlacement(const Vector3& ground, Ref<SceneObject> gridObject) {
    // Switched off first, so that the detector can't replace the grid that is set by hand here.
    // The grid then comes before the move, because both snapping and the test depend on it.
    gridDetector->SetAllowChangeCallback(false);
    UpdateGridObject(gridObject);
    MoveBuildingToPosition(ground);
}

void WorldBuildingInstance::RefreshCellPosition() {
    if (!placementWorldProperty) return;
    const Vector3Int cell = placementWorldProperty->WorldToCell(Position());
    // The exchange stores the new cell and yields the old one, so moving within one cell sends
    // nothing. Off any plot, cellPos keeps its last value.
    if (std::exchange(cellPos, cell) != cell) Bus().Broadcast(BuildingMovedOnGrid{});
}

void WorldBuildingInstance::UpdateGridObject(Ref<SceneObject> grid) {
    // Taken before UpdateStatus, which can switch to a grid with another rotation; the building
    // should keep facing the same way in the world.
    const Quaternion rotation = placementHandle.Rotation();
    placementHandle.UpdateStatus(grid, placementValidity);
    if (!HasEither(placementHandle.Status(), PlacementHandleStatus::GridHasChanged)) return;

    placementHandle.SetRotationState(GetRotationInNewReferential(rotation, placementHandle.GridRotation()));
    const Ref<IProperty> plot = grid ? grid->GetAbove<IProperty>() : nullptr;
    // Without a grid or a plot above it this becomes null, and the next test gives
    // FullyNotOnProperty.
    placementWorldProperty = plot ? plot->GetProperty<WorldProperty>() : nullptr;
    placementHandle.ReferentialHasChanged();
}

int WorldBuildingInstance::GetRotationInNewReferential(const Quaternion& rotation,
                                                       const Quaternion& gridRotation) {
    // In thousandths, so that rounding errors don't decide a tie.
    const Vector3 facing = rotation * Forward;
    const int along = static_cast<int>(glm::dot(facing, gridRotation * Forward) * 1000);
    const int across = static_cast<int>(glm::dot(facing, gridRotation * Right) * 1000);
    // The larger part wins. Facing 30 degrees to the right of the grid's forward gives 866 along
    // and 500 across, so 0; at 60 degrees they swap and the result is 90. At 45 degrees both are
    // 707, and the tie goes to the forward axis.
    if (std::abs(along) >= std::abs(across)) return along >= 0 ? 0 : 180;
    return across >= 0 ? 90 : 270;
}

// --- the placement test ---

PlacementTestResult WorldBuildingInstance::GetFootprintCellStatus() {
    if (!placementWorldProperty) return PlacementTestResult::FullyNotOnProperty;
    if (buildingState != WorldBuildingState::Placement) return PlacementTestResult::BuildingNotInPlacement;

    const bool isOwned = placementWorldProperty->IsPropertyOwned();
    bool anyOn = false, anyOff = false, anyTaken = false;
    // Writes each cell's status into the handle as it goes, so the test also updates what the
    // handle knows about single cells.
    for (auto& [offset, status] : placementHandle.FootprintCells()) {
        const WorldCellData* cell =
            placementWorldProperty->FindCell(FootprintCell(cellPos, offset, placementHandle.RotationState()));
        const bool isFree = cell && cell->cellState == CellState::Empty;
        status = isFree && isOwned ? FootprintStatus::Valid : FootprintStatus::Invalid;
        (cell ? anyOn : anyOff) = true;
        anyTaken |= cell && !isFree;
    }
    // The order ranks the reasons: off the plot comes before taken cells, and those before a
    // locked plot. Of three cells with one outside and one taken, the result is
    // PartiallyNotOnProperty. PropertyIsLocked therefore means that the footprint itself would
    // fit.
    if (anyOff)
        return anyOn ? PlacementTestResult::PartiallyNotOnProperty : PlacementTestResult::FullyNotOnProperty;
    if (anyTaken) return PlacementTestResult::FootprintInvalid;
    return isOwned ? PlacementTestResult::Success : PlacementTestResult::PropertyIsLocked;
}

void WorldBuildingInstance::SetPlacementValidity(PlacementTestResult result) {
    placementValidity = result;
    placementHandle.UpdateStatus(result);
}

PlacementTestResult WorldBuildingInstance::PlacementValidity() const {
    // The stored result stays as it is, so once the last dependency is cleared a Success shows
    // without another test.
    if (placementValidity == PlacementTestResult::Success && !dependencies.empty())
        return PlacementTestResult::FootprintInvalid;
    return placementValidity;
}

void WorldBuildingInstance::SetValidityDependency(Component& component) {
    // Adding a component twice keeps one entry, so a single ClearDependency is enough to release
    // it.
    if (std::ranges::count(dependencies, Ref(&component)) == 0) dependencies.push_back(&component);
}

void WorldBuildingInstance::ClearDependency(Component& component) {
    std::erase(dependencies, Ref(&component));
}

// --- messages ---

template <class TMessage>
void WorldBuildingInstance::BroadcastAbout() {
    TMessage message;
    message.worldBuilding = this;
    // The ids are found by walking up from the registered plot, so property must still be set when
    // BroadcastUnregistered is called.
    message.cityId = property->Neighbourhood()->City()->GetUniqueId();
    message.propertyId = property->GetUniqueId();
    message.buildingId = uniqueId;
    message.sceneObject = &Object();
    Bus().Broadcast(std::move(message));
}

void WorldBuildingInstance::BroadcastRegistered() {
    BroadcastAbout<BuildingWasRegistered>();
}

void WorldBuildingInstance::BroadcastUnregistered() {
    BroadcastAbout<BuildingWasUnregistered>();
}

}  // namespace Velmora
