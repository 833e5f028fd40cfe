/*
 * Converts a plot's shape between loose points, compact runs and single cells, and places a
 * building's turned footprint on a plot.
 */
#include "world/grid/grid_footprint.h"

#include <set>

#include "core/util/geometry.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void GridLine::Describe(Description& line) {
    using Self = GridLine;
    line.Add<&Self::x, &Self::y, &Self::length>();
}

void GridFootprint::Describe(Description& footprint) {
    footprint.Add<&GridFootprint::lines>();
}

void GridFootprint::Build(const Vector2Int& anchor, std::span<const Vector2Int> points) {
    // The set sorts by row, then by column, and drops duplicates. The loop below relies on both,
    // as it compares each cell with the last run only.
    std::set<std::pair<int, int>> byRow;
    for (const Vector2Int& point : points) byRow.emplace(point.y - anchor.y, point.x - anchor.x);

    lines.clear();
    for (const auto& [row, column] : byRow) {
        // Columns 0, 1, 2 and 4 of a row become a run of length 3 at 0 and one of length 1 at 4.
        if (!lines.empty() && lines.back().y == row && lines.back().End() + 1 == column)
            ++lines.back().length;
        else
            lines.push_back({column, row, 1});
    }
}

std::vector<WorldCellData> GridFootprint::Cells() const {
    std::vector<WorldCellData> cells;
    for (const GridLine& line : lines) {
        for (int x = line.x; x <= line.End(); ++x) cells.push_back({{x, 0, line.y}, CellState::Empty});
    }
    return cells;
}

Vector3Int FootprintCell(const Vector3Int& anchor, const Vector2Int& offset, int rotation) {
    // Turned about the footprint's own origin before the anchor is added.
    const Vector2Int turned = VectorUtils::RotateCell(offset, rotation);
    return {anchor.x + turned.x, anchor.y, anchor.z + turned.y};
}

}  // namespace Velmora
