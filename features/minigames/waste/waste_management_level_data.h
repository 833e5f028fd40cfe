/*
 * Holds the settings of one waste-sorting level: its time, its number of triples and the bounds on
 * how many kinds are drawn. ChooseItemsForLevel reads the last three.
 */
#pragma once

#include <string>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

class Description;

struct WasteManagementLevelData {
    static constexpr int MostTriples = 40;

    Difficulties difficulty = Difficulties::Easy;
    int levelId = 0;
    std::string levelName;
    int timer = 0;
    int matchCount = 0;  // triples
    // Both are capped at the number of kinds on offer when the items are drawn.
    int minWasteTypeCount = 0, maxWasteTypeCount = 0;

    int LevelId() const { return levelId; }
    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    // From the cells of an imported row.
    bool TryParseLevelParameters(const std::string& name, const std::string& seconds,
                                 const std::string& matches, const std::string& mostTypes,
                                 const std::string& fewestTypes);

    static void Describe(Description& level);
};

}  // namespace Velmora
