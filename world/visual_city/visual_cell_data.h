#pragma once

#include <array>
#include <vector>

#include "engine/scene/component.h"
#include "world/grid/grid_footprint.h"
#include "world/visual_city/visual_color_setup.h"

namespace Velmora {

class MeshRenderer;

enum class VisualCellType { Full, Half };
enum class CellNeighbour { North, East, South, West, MAX };
Vector2 ToVector2(CellNeighbour side);
Vector3 ToVector3(CellNeighbour side);

// A tile of a lot, or of the footprint below a building in the player's hand.
class VisualCellData : public Component {
public:
    virtual VisualCellType CellType() const = 0;
    virtual bool RequireValidWorldData() const { return true; }
    // Shows the forced state; with None, its own.
    virtual void RefreshStatus(CellState forced) = 0;

    const Vector3Int& CellPos() const { return cellPos; }
    void SetCellPos(const Vector3Int& position) { cellPos = position; }
    void SetNeighbour(CellNeighbour side, Ref<VisualCellData> cell) {
        neighbours[static_cast<int>(side)] = cell;
    }
    const std::vector<Ref<MeshRenderer>>& Renderers() const { return renderers; }
    CellState GetCellState() const { return cellState; }

    // The data belongs to the plot in the world layer; the grid refreshes its cells only while that lives.
    void Init(const WorldCellData* data, CellState state);
    void ApplyCellColors(const VisualColorSetup& colors);
    void ApplyCellColor(const Color& color);
    void SetBuiltStatus(bool isBuilt);

    static void Describe(Description& cell);

protected:
    std::array<Ref<VisualCellData>, 4> neighbours;
    const WorldCellData* worldData = nullptr;
    CellState cellState = CellState::Empty;

private:
    std::vector<Ref<MeshRenderer>> renderers;
    Vector3Int cellPos{0, 0, 0};
};

// Seen while its cell is empty.
class VisualFullCellData : public VisualCellData {
public:
    VisualCellType CellType() const override { return VisualCellType::Full; }
    void RefreshStatus(CellState forced) override;
};

// Lies between full cells, and counts as built when enough of them are.
class VisualHalfCellData : public VisualCellData {
public:
    VisualCellType CellType() const override { return VisualCellType::Half; }
    bool RequireValidWorldData() const override { return false; }
    void RefreshStatus(CellState forced) override;

    static void Describe(Description& cell);

private:
    CellState OwnState() const;

    int coverageAmountToBuildTile = 2;
    std::vector<Ref<SceneObject>> cellDependentContent;  // by CellState
};

}  // namespace Velmora
