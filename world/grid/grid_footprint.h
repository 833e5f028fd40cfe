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

// The cell of a plot that an offset of a building's footprint lands on.
Vector3Int FootprintCell(const Vector3Int& anchor, const Vector2Int& offset, int rotation);

}  // namespace Velmora
