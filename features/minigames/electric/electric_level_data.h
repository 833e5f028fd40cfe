#pragma once

#include <string>
#include <vector>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

class Description;

// Level texts hold these numbers.
enum class ElectricTileType { Empty, Movable, Locked, Start, End };

struct ElectricTileData {
    int index = 0;  // row by row, from the top left
    std::string wireCode;
    ElectricTileType tileType = ElectricTileType::Empty;

    static void Describe(Description& tile);
};

// One that is written solved is scrambled for each play; any other is played as it stands.
struct ElectricLevelData {
    int timeLimit = 0;
    Difficulties difficulty = Difficulties::Easy;
    std::string levelID;  // a name for developers
    std::vector<ElectricTileData> grid;

    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    static void Describe(Description& level);
};

}  // namespace Velmora
