#pragma once

#include <string>
#include <vector>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

struct FireStationLevelData {
    static constexpr int NUMBER_OF_WINDOWS_PER_BUILDING = 9, BUILDING_WIDTH = 3;

    Difficulties difficulty = Difficulties::Easy;
    std::string levelID;
    int maximumSimultaneousFires = 0, fireSpawnPerCycle = 0, scoreToReach = 0;
    float fireLifespan = 0, cycleDuration = 0;
    int timeLimit = 0;
    std::vector<bool> windowStates;  // open or closed, row by row across one building or two

    std::vector<bool> SplitDataPerBuilding() const;  // the first building's nine, then the second's
    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    static void Describe(Description& level);
};

// The rules: fires break out in open windows, cycle by cycle, and burn out by themselves.
class FireCycle {
public:
    static constexpr double SplashDuration = 0.5;

    enum class Window { Closed, Open, Burning, Splashing };

    // Lights the first fires.
    void Start(const FireStationLevelData& newLevel);
    // Returns whether a cycle had room for new fires.
    bool Advance(double seconds);
    // Returns whether there was a fire to put out.
    bool Extinguish(int window);
    void ExtinguishAll();
    const std::vector<Window>& Windows() const { return windows; }

private:
    bool TrySpawnNewFires();

    FireStationLevelData level;
    std::vector<Window> windows;
    std::vector<double> fireTimers;
    double flameSpawnTimer = 0;  // goes on from one level to the next
};

}  // namespace Velmora
