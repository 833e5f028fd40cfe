#pragma once

#include <string>
#include <vector>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

class Description;

// Level texts hold these numbers.
enum class PipeType { Elbow, Straight, Cross, T_Shaped, Start, End };

struct WaterworksTileValue {
    int tileIndex = 0;  // column by column, from the top left
    PipeType pipeType = PipeType::Elbow;
    int rotationCount = 0;  // quarter turns clockwise

    static void Describe(Description& tile);
};

// Written solved.
struct WaterworksLevelData {
    static constexpr std::string_view ListName = "WaterWorksLevels";

    int numberOfTilesToSpin = 0;
    int timeLimit = 0;
    Difficulties difficultyLevel = Difficulties::Easy;
    std::vector<WaterworksTileValue> waterworksTileValues;

    Difficulties Difficulty() const { return difficultyLevel; }
    std::string Problem() const;

    static void Describe(Description& level);
};

}  // namespace Velmora
