/*
 * Checks the numbers of a waste level, reads them from imported text and lists the fields that its
 * data fills. Problem and the import both name the field concerned.
 */
#include "features/minigames/waste/waste_management_level_data.h"

#include "features/minigames/core/level_import.h"
#include "features/minigames/core/level_reading.h"

namespace Velmora {

std::string WasteManagementLevelData::Problem() const {
    // All four checks run before the loop, and the first that isn't empty is returned, so a bad
    // timer is reported ahead of a bad matchCount.
    for (const std::string& problem : {OutOfRange("timer", timer, 1, LongestLevelSeconds),
                                       OutOfRange("matchCount", matchCount, 1, MostTriples),
                                       OutOfRange("minWasteTypeCount", minWasteTypeCount, 1, MostTriples),
                                       OutOfRange("maxWasteTypeCount", maxWasteTypeCount, 1, MostTriples)}) {
        if (!problem.empty()) return problem;
    }
    return "";
}

// The largest number of types comes before the smallest, and all the values are text, so swapped
// arguments would still compile.
bool WasteManagementLevelData::TryParseLevelParameters(const std::string& name, const std::string& seconds,
                                                       const std::string& matches,
                                                       const std::string& mostTypes,
                                                       const std::string& fewestTypes) {
    levelName = name;
    // The difficulty is read from the level's name. Parsing stops at the first failure, with the
    // name and earlier fields already written, so a level that returns false is only partly
    // filled.
    return TryParseDifficulty(name, difficulty) && TryParseLevelNumber(seconds, "timer", timer) &&
           TryParseLevelNumber(matches, "matchCount", matchCount) &&
           TryParseLevelNumber(mostTypes, "maxWasteTypeCount", maxWasteTypeCount) &&
           TryParseLevelNumber(fewestTypes, "minWasteTypeCount", minWasteTypeCount);
}

void WasteManagementLevelData::Describe(Description& level) {
    using Self = WasteManagementLevelData;
    level.Add<&Self::difficulty, &Self::levelId, &Self::levelName, &Self::timer, &Self::matchCount,
              &Self::minWasteTypeCount, &Self::maxWasteTypeCount>();
}

}  // namespace Velmora
