/*
 * Holds the state and the look of the tiles of a lot. Colours and the built shade go into the
 * values of each renderer, so tiles can differ while they share a material. RefreshStatus either
 * shows a forced state or, given None, works out the tile's own: a full cell reads it from the
 * world data, a half cell from its neighbours. Half cells therefore depend on full cells that have
 * been refreshed before them.
 */
#include "world/visual_city/visual_cell_data.h"

#include "core/constants/consts_shader.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void VisualColorSetup::Describe(Description& colors) {
    using Self = VisualColorSetup;
    colors.Add<&Self::mainColor, &Self::overlayColor>();
}

Vector2 ToVector2(CellNeighbour side) {
    using enum CellNeighbour;
    // Each comparison counts as 0 or 1, so East gives (1, 0), South (0, -1), and MAX gives (0, 0).
    return {(side == East) - (side == West), (side == North) - (side == South)};
}

Vector3 ToVector3(CellNeighbour side) {
    const Vector2 flat = ToVector2(side);
    return {flat.x, 0, flat.y};
}

// Only stores the state and switches nothing. RefreshStatus takes it as already shown and returns
// early if it finds the same one.
void VisualCellData::Init(const WorldCellData* data, CellState state) {
    worldData = data;
    cellState = state;
}

void VisualCellData::ApplyCellColors(const VisualColorSetup& colors) {
    ApplyCellColor(colors.mainColor);
    for (const Ref<MeshRenderer>& renderer : renderers)
        renderer->values.SetColor(ConstsShader::SHADER_PLACEMENT_COLOR, colors.overlayColor);
}

void VisualCellData::ApplyCellColor(const Color& color) {
    for (const Ref<MeshRenderer>& renderer : renderers)
        renderer->values.SetColor(ConstsShader::COLOR_PROP, color);
}

void VisualCellData::SetBuiltStatus(bool isBuilt) {
    for (const Ref<MeshRenderer>& renderer : renderers)
        renderer->values.SetFloat(ConstsShader::SHADER_BUILT_ALPHA, isBuilt ? 1 : 0);
}

void VisualCellData::Describe(Description& cell) {
    using Self = VisualCellData;
    cell.Add<&Self::renderers, &Self::cellPos>();
}

void VisualFullCellData::RefreshStatus(CellState forced) {
    if (!worldData) return;
    const CellState state = forced == CellState::None ? worldData->cellState : forced;
    if (state == cellState) return;
    // None leaves the object as it is; any other state but Empty hides it.
    if (state != CellState::None) Object().SetActive(state == CellState::Empty);
    // The shade follows the real state even under a forced one: a built cell that is covered still
    // counts as built.
    SetBuiltStatus(worldData->cellState == CellState::Built);
    cellState = state;
}

CellState VisualHalfCellData::OwnState() const {
    int present = 0, built = 0;
    for (const Ref<VisualCellData>& neighbour : neighbours) {
        if (!neighbour) continue;
        ++present;
        if (neighbour->GetCellState() == CellState::Built) ++built;
    }
    // Near an edge fewer neighbours are asked for. With the default of 2, a tile with four
    // neighbours needs two built ones, a tile with a single neighbour needs that one, and a tile
    // with none stays empty.
    return built > 0 && built >= std::min(present, coverageAmountToBuildTile) ? CellState::Built
                                                                              : CellState::Empty;
}

void VisualHalfCellData::RefreshStatus(CellState forced) {
    const CellState state = forced == CellState::None ? OwnState() : forced;
    if (std::exchange(cellState, state) == state) return;
    Object().SetActive(state != CellState::Covered);
    // The state is the index into the content, so at most one entry is active. Empty entries are
    // allowed and skipped.
    for (int i = 0; i < std::ssize(cellDependentContent); ++i) {
        if (cellDependentContent[i]) cellDependentContent[i]->SetActive(i == static_cast<int>(state));
    }
}

void VisualHalfCellData::Describe(Description& cell) {
    using Self = VisualHalfCellData;
    // Describe is static, so the fields of the base have to be added by an explicit call.
    VisualCellData::Describe(cell);
    cell.Add<&Self::coverageAmountToBuildTile, &Self::cellDependentContent>();
}

}  // namespace Velmora
