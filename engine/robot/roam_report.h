#pragma once

#include <map>
#include <set>

#include "engine/robot/robot.h"

namespace Velmora {

// What a roam logs about itself: how long it has played, the memory in use, and where it has been.
// tools/soak reads these lines.
class RoamReport {
public:
    RoamReport(const Robot& robot, const TextNode& step);

    // Places are the words of the game's values "city" and "views". Returns whether they have changed.
    bool NotePlaces();
    bool KnowsPlaces() const { return !placeValues.empty(); }
    std::string Places() const;
    void CountRestart() { ++restarts; }

    void LogState() const;  // with the values that the step names under "report"
    void LogPlaces() const;

private:
    const Robot& robot;
    const double startTime;
    const std::int64_t startTicks;
    std::vector<std::string> reportedValues;
    std::vector<std::function<RobotValue()>> placeValues;
    std::set<std::string> places;
    std::map<std::string, int> visits;
    int restarts = 0;
};

}  // namespace Velmora
