/*
 * Checks a level's tubes and timer, and reads its parameters from the texts of an imported row.
 * The check stops at the first problem and returns it as text.
 */
#include "features/minigames/school/school_level_data.h"

#include <ranges>

#include "features/minigames/core/level_import.h"
#include "features/minigames/core/level_reading.h"
#include "features/minigames/school/water_sort_puzzle.h"

namespace Velmora {

std::string SchoolLevelData::Problem() const {
    if (auto problem = OutOfRange("totalTubesNumber", totalTubesNumber, 2, MostTubes); !problem.empty())
        return problem;
    if (auto problem = OutOfRange("timer", timer, 1, LongestLevelSeconds); !problem.empty()) return problem;
    std::map<Colors, int> portions;
    // Tubes listed beyond the total are ignored. The range check above must come first, as a
    // negative count isn't allowed here.
    for (const TubeParseData& listed : tubes | std::views::take(totalTubesNumber)) {
        const TubeData tube(listed);
        for (int i = 0; i < TubeData::SECTION_MAX; ++i) {
            if (!IsKnown(tube[i])) return "a colour is unknown";
            if (tube[i] == Colors::NoColor) continue;
            // Sections are scanned from the bottom up, so looking one below is enough to find a
            // gap.
            if (i > 0 && tube[i - 1] == Colors::NoColor) return "a portion floats above an empty section";
            ++portions[tube[i]];
        }
    }
    for (const auto& [color, count] : portions) {
        // Each colour must fill whole tubes: with four sections, 8 portions fill two, while 6
        // leave a remainder of 2.
        if (count % TubeData::SECTION_MAX != 0)
            return Format("{0} portions of {1} fill no tube", count, EnumName(color));
    }
    return portions.empty() ? "all tubes are empty" : "";
}

bool SchoolLevelData::TryParseLevelParameters(const std::string& name, const std::string& tubeNumber,
                                              const std::string& seconds) {
    levelName = name;
    // Parsing stops at the first failure, but the name and the fields read before it have already
    // been overwritten.
    return TryParseDifficulty(name, difficulty) &&
           TryParseLevelNumber(tubeNumber, "tubeNumber", totalTubesNumber) &&
           TryParseLevelNumber(seconds, "timer", timer);
}

void TubeParseData::Describe(Description& tube) {
    using Self = TubeParseData;
    tube.Add<&Self::color1, &Self::color2, &Self::color3, &Self::color4>();
}

void SchoolLevelData::Describe(Description& level) {
    using Self = SchoolLevelData;
    level.Add<&Self::levelId, &Self::difficulty, &Self::levelName, &Self::totalTubesNumber, &Self::timer,
              &Self::tubes>();
}

}  // namespace Velmora
