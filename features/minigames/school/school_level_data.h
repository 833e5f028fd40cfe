#pragma once

#include <string>
#include <vector>

#include "features/minigames/core/minigame_interfaces.h"
#include "features/minigames/kit/color_settings.h"

namespace Velmora {

// From the bottom up.
struct TubeParseData {
    Colors color1{}, color2{}, color3{}, color4{};

    static void Describe(Description& tube);
};

struct SchoolLevelData {
    static constexpr int MostTubes = 16;

    int levelId = 0;
    Difficulties difficulty = Difficulties::Easy;
    std::string levelName;
    int totalTubesNumber = 0;  // those that aren't listed are empty
    int timer = 0;
    std::vector<TubeParseData> tubes;

    int LevelId() const { return levelId; }
    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    // From the cells of an imported row. The name holds the difficulty: "Lab_Hard_3".
    bool TryParseLevelParameters(const std::string& name, const std::string& tubeNumber,
                                 const std::string& seconds);

    static void Describe(Description& level);
};

}  // namespace Velmora
