#pragma once

#include <string>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

struct TransportLevelData {
    static constexpr int INVALID_LEVEL_ID = -1;

    std::string levelName;
    int levelId = INVALID_LEVEL_ID;
    Difficulties difficulty = Difficulties::Easy;
    // Six rows from the top. "o" is empty, "A" the player's car, any other character a slot of another vehicle.
    std::string gridData;
    int countdownDuration = 0;

    int LevelId() const { return levelId; }
    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    static void Describe(Description& level);
};

}  // namespace Velmora
