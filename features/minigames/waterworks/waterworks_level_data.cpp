/*
 * Checks a level's data and names its fields for reading. Problem stops at the first fault and
 * returns it as text; an empty text means that none was found.
 */
#include "features/minigames/waterworks/waterworks_level_data.h"

#include "features/minigames/core/level_reading.h"
#include "features/minigames/waterworks/pipe_puzzle.h"

namespace Velmora {

std::string WaterworksLevelData::Problem() const {
    if (auto problem = OutOfRange("timeLimit", timeLimit, 1, LongestLevelSeconds); !problem.empty())
        return problem;
    std::array<int, PipePuzzle::TileCount> listed{};
    for (const WaterworksTileValue& tile : waterworksTileValues) {
        // The ranges are checked before the tile is counted, because tileIndex is used below as an
        // index into the array.
        for (const std::string& problem :
             {OutOfRange("tileIndex", tile.tileIndex, 0, PipePuzzle::TileCount - 1),
              OutOfRange("pipeType", static_cast<int>(tile.pipeType), 0, 5),
              OutOfRange("rotationCount", tile.rotationCount, 0, 3)}) {
            if (!problem.empty()) return problem;
        }
        // A Cross takes up both places of a tile. Two Elbows on one tile add up to 2 and pass; a
        // Cross and an Elbow add up to 3 and are refused.
        listed[tile.tileIndex] += tile.pipeType == PipeType::Cross ? 2 : 1;
        if (listed[tile.tileIndex] > 2) return "a tile has more than two pipes";
    }
    return waterworksTileValues.empty() ? "there are no pipes" : "";
}

void WaterworksTileValue::Describe(Description& tile) {
    using Self = WaterworksTileValue;
    tile.Add<&Self::tileIndex, &Self::pipeType, &Self::rotationCount>();
}

void WaterworksLevelData::Describe(Description& level) {
    using Self = WaterworksLevelData;
    level.Add<&Self::numberOfTilesToSpin, &Self::timeLimit, &Self::difficultyLevel>();
    level.Add("WaterworksTileValues", &WaterworksLevelData::waterworksTileValues);
}

}  // namespace Velmora
