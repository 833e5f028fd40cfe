#pragma once

#include <set>

#include "app/player/builder.h"
#include "app/player/hands.h"
#include "app/player/lessons.h"
#include "app/player/screens.h"

namespace Velmora {

// Plays the whole game by touches and absences, and never spends a gem (docs/player.md). It decides each turn by
// what it sees, so it can begin at any moment, on any screen.
class AutoPlayer {
public:
    AutoPlayer(Robot& robot, const TextNode& step, double seconds);

    void PlayOn();  // until the step's value is reached, or its time is up
    void Settle();  // until it is in the city and nothing more comes up
    void Travel(const std::string& city);
    void RunErrand(std::string_view name);
    void PanTo(const UniqueId& building);

private:
    bool HasArrived() const;
    void WatchProgress();
    bool AttendToScreen();  // false in the city, with nothing to attend to
    void PlayInCity();
    bool RunNextErrand();
    void Rest();
    void StayAway(const std::optional<CityProject>& project);

    PlayerHands hands;
    LessonFollower lessons{hands};
    ScreenLeaver screens{hands};
    CityBuilder builder{hands};
    bool builds = false;
    std::uint64_t valueAtStart = 0;

    std::set<std::string_view> errandsDone;  // in this sitting
    std::string lastMission, lastState;
    double lastProgress = hands.robot.Time();
    double awayWithoutProgress = 0;
};

}  // namespace Velmora
