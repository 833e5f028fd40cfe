#pragma once

#include "features/minigames/core/level_reading.h"

namespace Velmora {

// Level texts hold these numbers.
enum class PoliceGridSize { FourByFour, SixByFour, EightBySix, TenBySix, SixBySix };

// Cells count from the top left.
struct StartAndEndPointCoordinate {
    LevelPoint startPoint, endPoint;

    static void Describe(Description& pair);
};

struct PoliceStationLevelData {
    static constexpr int MostPairs = 9;  // there are no more colours

    Difficulties difficulty = Difficulties::Easy;
    int levelId = 0;
    std::string levelName;
    PoliceGridSize gridSize = PoliceGridSize::FourByFour;
    int timer = 0;
    std::vector<StartAndEndPointCoordinate> startAndEndPointCoordinates;

    int LevelId() const { return levelId; }
    Difficulties Difficulty() const { return difficulty; }
    LevelPoint Size() const;  // columns and rows
    std::string Problem() const;

    PoliceStationLevelData Mirrored(bool horizontally, bool vertically) const;
    // From the cells of an imported row: "Patrol_Hard_3", "90", "8x6".
    bool TryParseLevelParameters(const std::string& name, const std::string& seconds,
                                 const std::string& grid);

    static void Describe(Description& level);
};

}  // namespace Velmora
