/*
 * Checks a level's limits and grid before play, and names the fields that are read from its text.
 * Problem() returns the first fault it meets, so later checks may rely on the earlier ones.
 */
#include "features/minigames/electric/electric_level_data.h"

#include <bitset>

#include "features/minigames/core/level_reading.h"
#include "features/minigames/electric/wire_puzzle.h"

namespace Velmora {

std::string ElectricLevelData::Problem() const {
    if (auto problem = OutOfRange("timeLimit", timeLimit, 1, LongestLevelSeconds); !problem.empty())
        return problem;
    if (grid.size() != WirePuzzle::CellCount)
        return Format("the grid has {0} cells, not {1}", grid.size(), WirePuzzle::CellCount);
    std::bitset<WirePuzzle::CellCount> listed;
    for (const ElectricTileData& tile : grid) {
        // Must come before listed.set, which throws for an index out of range.
        if (auto problem = OutOfRange("index", tile.index, 0, WirePuzzle::CellCount - 1); !problem.empty())
            return problem;
        // Relies on Empty being the first enumerator and End the last.
        if (tile.tileType < ElectricTileType::Empty || tile.tileType > ElectricTileType::End)
            return "a tile's type is unknown";
        listed.set(tile.index);
    }
    // The grid has exactly CellCount tiles with valid indices, so a cell that is missing means
    // another is repeated.
    return listed.all() ? "" : "a cell is listed twice";
}

void ElectricTileData::Describe(Description& tile) {
    using Self = ElectricTileData;
    tile.Add<&Self::index, &Self::wireCode, &Self::tileType>();
}

void ElectricLevelData::Describe(Description& level) {
    using Self = ElectricLevelData;
    level.Add<&Self::timeLimit, &Self::difficulty, &Self::levelID>();
    level.Add("Grid", &ElectricLevelData::grid);
}

}  // namespace Velmora
