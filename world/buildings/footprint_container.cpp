/*
 * Shows a building's footprint as a set of tiles, one for each cell, coloured by whether the cell
 * is valid. Generate has to come before Refresh, which moves and colours the tiles that it made.
 */
#include "world/buildings/footprint_container.h"

#include "core/scene/transform_extensions.h"
#include "engine/assets/template.h"
#include "engine/space/collider.h"
#include "world/city/world_building_instance.h"
#include "world/visual_city/visual_cell_data.h"

namespace Velmora {

void FootprintContainer::Generate(WorldBuildingInstance& building, const Template& tile) {
    // Removes the tiles of an earlier call, so generating again doesn't leave two sets.
    Clear();
    root = &CreateEmptyChild(building.Object(), "Footprint");
    for (const auto& cell : building.PlacementHandle().FootprintCells()) {
        SceneObject& copy = tile.Instantiate(&*root);
        copy.GetTransform().SetLocalPosition({cell.offset.x, 0, cell.offset.y});
        // Kept in the order of the cells, because Refresh matches tile and cell by index.
        cellDatas.push_back(copy.GetBelow<VisualCellData>());
    }
}

void FootprintContainer::Refresh(const WorldBuildingInstance& building, const Color& valid,
                                 const Color& invalid) const {
    root->GetTransform().SetPosition(building.Position());
    root->GetTransform().SetRotation(building.PlacementHandle().Rotation());
    const auto cells = building.PlacementHandle().FootprintCells();
    // The shorter list sets the limit, in case the number of cells has changed since Generate.
    for (std::size_t i = 0; i < std::min(cells.size(), cellDatas.size()); ++i)
        cellDatas[i]->ApplyCellColor(cells[i].status == FootprintStatus::Valid ? valid : invalid);
}

void FootprintContainer::SetLayer(int layer) const {
    if (!root) return;
    for (const Ref<Collider>& collider : root->GetAllBelow<Collider>()) collider->Object().SetLayer(layer);
}

void FootprintContainer::Clear() {
    cellDatas.clear();
    if (root) root->Destroy();
    // Clearing the reference lets SetLayer and a second Clear see that there is nothing left.
    root = nullptr;
}

}  // namespace Velmora
