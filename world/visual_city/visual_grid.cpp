/*
 * Drives the look of a lot's tiles from three inputs: the plot's cell data, the cover's active
 * flag and whether a dragged building is over the grid. Cells have to be added before OnStart and
 * Init, which each walk the list once to register renderers and to bind world data. After that,
 * RefreshStatus works out the state again from scratch, so whoever changes an input has to see
 * that it runs.
 */
#include "world/visual_city/visual_grid.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "world/city/world_property.h"
#include "world/rendering/material_grouper.h"
#include "world/rendering/material_instance_orderer.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_property.h"

#if VELMORA_DEVELOPER
#include "core/debug/game_debug_options.h"
#endif

namespace Velmora {

void VisualGrid::SetShape(std::shared_ptr<Mesh> borderMesh, std::shared_ptr<Mesh> coverMesh) {
    border = std::move(borderMesh);
    // Without a cover the mesh is dropped silently, unlike in the cover methods below, which go
    // through HasCover and log.
    if (cellCover) cellCover->mesh = std::move(coverMesh);
}

void VisualGrid::AddCell(VisualCellData& cell) {
    cells.emplace_back(&cell);
}

void VisualGrid::OnStart() {
    MaterialGrouper& grouper = *Object().Get<MaterialGrouper>();
    for (const Ref<VisualCellData>& cell : cells) {
        MaterialInstanceOrderer::Register(cell->Renderers(), MaterialInstanceSettings::BackgroundOpaque |
                                                                 MaterialInstanceSettings::AddFromEnd);
        for (const Ref<MeshRenderer>& renderer : cell->Renderers()) grouper.AddRenderer(*renderer);
    }
}

void VisualGrid::Init(WorldProperty& plot, const VisualColorSetup& colors) {
    worldProperty = &plot;
    ApplyColors(colors);
    for (const Ref<VisualCellData>& cell : cells) {
        const Vector3Int& position = cell->CellPos();
        const WorldCellData* data = plot.FindCell(position);
        // A missing match is logged just for cells that require one. Either way the loop goes on,
        // and the cell is initialised with null data.
        if (!data && cell->RequireValidWorldData()) {
            DebugTools::LogError(
                "{0}/{1}({2}:{3}): A tile position in the _Visual scene did not find a match in _Gameplay, "
                "has the _Gameplay scene been updated/submitted at the same time as the _Visual one ?",
                parentProperty->Name(), parentProperty->GetUniqueId(), cell->ClassType().Name(),
                Format("({0}, {1}, {2})", position.x, position.y, position.z));
        }
        cell->Init(data, CellState::Empty);
    }
}

void VisualGrid::ApplyColors(const VisualColorSetup& colors) {
    for (const Ref<VisualCellData>& cell : cells) cell->ApplyCellColors(colors);
}

// Logs on each call without a cover, so RefreshStatus, which has to work without one, tests
// cellCover itself.
bool VisualGrid::HasCover() const {
    if (!cellCover) DebugTools::LogError("Cover is not set for {0}", parentProperty->GetUniqueId());
    return static_cast<bool>(cellCover);
}

void VisualGrid::SetCoverMode(bool isCovered) {
    if (HasCover()) cellCover->Object().SetActive(isCovered);
}

void VisualGrid::ApplyCoverBlock(const MaterialValues& block) {
    if (HasCover()) cellCover->values = block;
}

void VisualGrid::RefreshStatus() {
    // Cells get their world data in Init, so a refresh that comes earlier is dropped.
    if (!worldProperty) return;
    CellState forced = cellCover && cellCover->Object().IsActiveSelf() ? CellState::Covered : CellState::None;
#if VELMORA_DEVELOPER
    // With this option on, the cover no longer counts: a detected grid shows its cells as Empty,
    // any other gets None.
    if (GameDebugOptions::Instance().buildingDebug.showBuildingTilesStripes)
        forced = isDetected ? CellState::Empty : CellState::None;
#endif
    // While a building hovers here, nothing grows in its way.
    const CellState between = isDetected && forced == CellState::None ? CellState::Built : forced;
    // A detected grid without an active cover gives Half cells Built and the others None. Under an
    // active cover, both kinds get Covered.
    for (const Ref<VisualCellData>& cell : cells)
        cell->RefreshStatus(cell->CellType() == VisualCellType::Half ? between : forced);
}

Quaternion VisualGrid::Rotation() const {
    return GetTransform().Rotation();
}

void VisualGrid::SetDetectedState(bool detected) {
    isDetected = detected;
    MaterialGrouper& grouper = *Object().Get<MaterialGrouper>();
    // The status is set before the groups are applied, and the cells are refreshed last because
    // they read isDetected.
    grouper.SetStatus(ConstsFilter::ShowBehindWallId, detected);
    grouper.ApplyActiveGroups();
    RefreshStatus();
}

void VisualGrid::Describe(Description& grid) {
    using Self = VisualGrid;
    grid.Add<&Self::parentProperty>();
    grid.AddOptional<&Self::cellCover>();
}

}  // namespace Velmora
