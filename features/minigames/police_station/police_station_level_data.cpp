/*
 * Describes one level of the route game: its grid, its time and the pairs of endpoints to be
 * joined. TryParseLevelParameters fills the name, difficulty, grid and time from an imported row,
 * and Problem tells what makes a level unplayable. Mirrored returns a flipped copy, which gives
 * the same level a different look.
 */
#include "features/minigames/police_station/police_station_level_data.h"

#include <map>
#include <set>

#include "core/log/debug_tools.h"
#include "features/minigames/core/level_import.h"

namespace Velmora {

using enum PoliceGridSize;

LevelPoint PoliceStationLevelData::Size() const {
    switch (gridSize) {
        case FourByFour:
            return {4, 4};
        case SixByFour:
            return {6, 4};
        case EightBySix:
            return {8, 6};
        case TenBySix:
            return {10, 6};
        case SixBySix:
            return {6, 6};
    }
    // Reached only by a number outside of the enum, which Problem reports before it asks for the
    // size.
    return {};
}

std::string PoliceStationLevelData::Problem() const {
    const auto pairs = static_cast<double>(startAndEndPointCoordinates.size());
    for (const std::string& problem : {OutOfRange("timer", timer, 1, LongestLevelSeconds),
                                       OutOfRange("gridSize", static_cast<int>(gridSize), 0, 4),
                                       OutOfRange("the number of pairs", pairs, 1, MostPairs)}) {
        if (!problem.empty()) return problem;
    }
    // One set serves all pairs, so it finds a cell shared by two pairs as well as a pair that
    // starts and ends in the same cell.
    std::set<std::pair<int, int>> taken;
    for (const auto& [start, end] : startAndEndPointCoordinates) {
        for (const auto [x, y] : {start, end}) {
            if (x < 0 || x >= Size().x || y < 0 || y >= Size().y)
                return "an endpoint lies outside of the grid";
            if (!taken.emplace(x, y).second) return "two endpoints share a cell";
        }
    }
    return "";
}

PoliceStationLevelData PoliceStationLevelData::Mirrored(bool horizontally, bool vertically) const {
    PoliceStationLevelData mirrored = *this;
    for (StartAndEndPointCoordinate& pair : mirrored.startAndEndPointCoordinates) {
        for (LevelPoint* point : {&pair.startPoint, &pair.endPoint}) {
            // Cells count from 0, so on 8 columns x = 1 becomes 6 and x = 7 becomes 0. Mirroring
            // twice gives the first place again.
            if (horizontally) point->x = Size().x - 1 - point->x;
            if (vertically) point->y = Size().y - 1 - point->y;
        }
    }
    return mirrored;
}

bool PoliceStationLevelData::TryParseLevelParameters(const std::string& name, const std::string& seconds,
                                                     const std::string& grid) {
    // Both ways of writing a grid lead to the wide one: "4x6" also means 6 columns and 4 rows.
    static const std::map<std::string, PoliceGridSize> sizes{
        {"4x4", FourByFour}, {"6x4", SixByFour}, {"4x6", SixByFour}, {"8x6", EightBySix},
        {"6x8", EightBySix}, {"10x6", TenBySix}, {"4x10", TenBySix}, {"6x6", SixBySix}};
    levelName = name;
    if (!TryParseDifficulty(name, difficulty)) return false;
    // An unknown grid is logged and leaves gridSize unchanged; the return value depends on the
    // difficulty and the time.
    if (sizes.contains(grid))
        gridSize = sizes.at(grid);
    else
        DebugTools::LogError("Unable to parse grid data value : {0} ", grid);
    return TryParseLevelNumber(seconds, "timer", timer);
}

void StartAndEndPointCoordinate::Describe(Description& pair) {
    using Self = StartAndEndPointCoordinate;
    pair.Add<&Self::startPoint, &Self::endPoint>();
}

void PoliceStationLevelData::Describe(Description& level) {
    using Self = PoliceStationLevelData;
    level.Add<&Self::difficulty, &Self::levelId, &Self::levelName, &Self::gridSize, &Self::timer,
              &Self::startAndEndPointCoordinates>();
}

}  // namespace Velmora
