/*
 * Reads a JSON list of levels item by item and gathers a line of text for every item that can't be
 * used. The typed work is left to the callback, so this part needs no template.
 */
#include "features/minigames/core/level_reading.h"

#include "engine/base/format.h"

namespace Velmora {

void MinigameConfig::Describe(Description& config) {
    using Self = MinigameConfig;
    config.Add<&Self::uniqueId, &Self::extraTimeCost, &Self::extraTimeAmount, &Self::pointsPerAction>();
}

void LevelPoint::Describe(Description& point) {
    using Self = LevelPoint;
    point.Add<&Self::x, &Self::y>();
}

std::string OutOfRange(std::string_view name, double value, double least, double most) {
    // The test asks for "inside" and not for "outside", so a NaN, which fails both comparisons, is
    // reported as well.
    return value >= least && value <= most ? ""
                                           : Format("{0} is {1}, not {2} to {3}", name, value, least, most);
}

std::vector<std::string> Detail::ReadEachLevel(std::string_view json, std::string_view listName,
                                               const std::function<std::string(const TextNode&)>& read) {
    std::vector<std::string> problems;
    try {
        const TextNode text = TextNode::ParseJson(json, "levels");
        int index = 0;
        for (const TextNode& item : text.Require(listName).Items()) {
            std::string problem;
            // The inner try confines an error to its level, and the loop goes on with the next
            // one.
            try {
                problem = read(item);
            } catch (const TextError& error) {
                problem = error.what();
            }
            if (!problem.empty()) problems.push_back(Format("Level {0} is left out: {1}", index, problem));
            // Rejected levels count too, so the number in a message is the zero-based place in the
            // text.
            ++index;
        }
    } catch (const TextError& error) {
        problems.push_back(Format("The levels can't be read: {0}", error.what()));
    }
    return problems;
}

}  // namespace Velmora
