#pragma once

#include <span>
#include <vector>

#include "engine/maths/shapes.h"

namespace Velmora {

class Description;

enum class CellState { None, Empty, Built, Covered, MAX };

struct WorldCellData {
    Vector3Int cellPosition{0, 0, 0};
    CellState cellState = CellState::Empty;
};

// A run of cells on the row y, from x on.
struct GridLine {
    int x = 0;
    int y = 0;
    int length = 1;

    int End() const { return x + length - 1; }
    bool operator==(const GridLine&) const = default;

    static void Describe(Description& line);
};

// The shape of a plot: { lines: [{ x: 0, y: 0, length: 6 }, ...] }.
struct GridFootprint {
    std::vector<GridLine> lines;

    // The fewest runs that cover the points, relative to the anchor and sorted by row, then by x.
    void Build(const Vector2Int& anchor, std::span<const Vector2Int> points);
    // All of them empty, in the order of the runs. A row becomes the z of its cells.
    std::vector<WorldCellData> Cells() const;

    static void Describe(Description& footprint);
};

// A shape that other footprints can be laid on. Plots keep their cells themselves, so nothing derives from it.
class GridData : public GridFootprint {
public:
    virtual ~GridData() = default;

    virtual Rect BoundingBox() const = 0;
    virtual bool Contains(const GridFootprint& footprint) const = 0;
    virtual bool Contains(const Vector3& localPoint) const = 0;
    virtual Vector2Int LocalToGrid(const Vector3& position, const Quaternion& rotation,
                                   int& degrees) const = 0;
    virtual Vector3 GridToLocal(const Vector2Int& point, int degrees, Quaternion& rotation) const = 0;
    virtual bool CanMark(const GridFootprint& footprint, const Vector2Int& point) const = 0;
    virtual bool TryMark(const GridFootprint& footprint, const Vector2Int& point) = 0;

    Vector2 blockSize{1, 1};
};

// The cell of a plot that an offset of a building's footprint lands on.
Vector3Int FootprintCell(const Vector3Int& anchor, const Vector2Int& offset, int rotation);

}  // namespace Velmora
