/*
 * Decides which windows burn, from a level's limits and the seconds that pass. Start lays out the
 * windows and lights the first fires; after that Advance ages the fires and opens a new cycle when
 * its timer runs out, while Extinguish turns a burning window into a splashing one. A window's
 * state and its entry in fireTimers belong together: the timer holds what is left of the fire or
 * of the splash, and is ignored for other windows.
 */
#include "features/minigames/fire_station/fire_cycle.h"

#include "engine/maths/random.h"
#include "features/minigames/core/level_reading.h"

namespace Velmora {

std::vector<bool> FireStationLevelData::SplitDataPerBuilding() const {
    if (windowStates.size() <= NUMBER_OF_WINDOWS_PER_BUILDING) return windowStates;
    std::vector<bool> sorted;
    for (const std::size_t building : {0, 1}) {
        for (std::size_t i = 0; i < windowStates.size(); ++i) {
            // Rows of three alternate between the buildings: entry 4 gives 4 / 3 % 2 = 1, the
            // second building, and entry 7 gives 0, the first.
            if (i / BUILDING_WIDTH % 2 == building) sorted.push_back(windowStates[i]);
        }
    }
    return sorted;
}

std::string FireStationLevelData::Problem() const {
    if (windowStates.size() != NUMBER_OF_WINDOWS_PER_BUILDING &&
        windowStates.size() != 2 * NUMBER_OF_WINDOWS_PER_BUILDING)
        return "windowStates has neither 9 nor 18 entries";
    if (std::ranges::count(windowStates, true) == 0) return "no window is open";
    for (const std::string& problem :
         {OutOfRange("maximumSimultaneousFires", maximumSimultaneousFires, 1, 100),
          OutOfRange("fireSpawnPerCycle", fireSpawnPerCycle, 1, 100),
          OutOfRange("scoreToReach", scoreToReach, 1, 1'000'000),
          OutOfRange("fireLifespan", fireLifespan, 0.1, LongestLevelSeconds),
          OutOfRange("cycleDuration", cycleDuration, 0.05, LongestLevelSeconds)}) {
        if (!problem.empty()) return problem;
    }
    return OutOfRange("timeLimit", timeLimit, 1, LongestLevelSeconds);
}

void FireStationLevelData::Describe(Description& level) {
    using Self = FireStationLevelData;
    level.Add<&Self::difficulty, &Self::levelID, &Self::maximumSimultaneousFires, &Self::fireSpawnPerCycle,
              &Self::scoreToReach, &Self::fireLifespan, &Self::cycleDuration, &Self::timeLimit,
              &Self::windowStates>();
}

void FireCycle::Start(const FireStationLevelData& newLevel) {
    level = newLevel;
    windows.clear();
    for (const bool isOpen : level.SplitDataPerBuilding())
        windows.push_back(isOpen ? Window::Open : Window::Closed);
    fireTimers.assign(windows.size(), 0);
    // Reads the new windows and writes their timers, so it comes last.
    TrySpawnNewFires();
}

bool FireCycle::Advance(double seconds) {
    for (std::size_t i = 0; i < windows.size(); ++i) {
        // Relies on the enum's order: Burning and Splashing come last, and both end as an open
        // window, which can catch fire again even in this same call.
        if (windows[i] >= Window::Burning && (fireTimers[i] -= seconds) <= 0) windows[i] = Window::Open;
    }
    if ((flameSpawnTimer -= seconds) > 0) return false;
    // The timer is set afresh, not added to, so one long step brings at most one cycle.
    flameSpawnTimer = level.cycleDuration;
    return TrySpawnNewFires();
}

bool FireCycle::TrySpawnNewFires() {
    std::vector<int> candidates;
    int burning = 0;
    for (int i = 0; i < std::ssize(windows); ++i) {
        if (windows[i] == Window::Open) candidates.push_back(i);
        burning += windows[i] >= Window::Burning;
    }
    // Splashing windows count as burning. With a limit of 3, 2 alight and 2 fires a cycle, min(2,
    // 1) lights one; at the limit the count is 0 and the loop is skipped.
    const int count = std::min(level.fireSpawnPerCycle, level.maximumSimultaneousFires - burning);
    for (int lit = 0; lit < count && !candidates.empty(); ++lit) {
        const auto picked = candidates.begin() + SharedRandom().Range(0, static_cast<int>(candidates.size()));
        windows[*picked] = Window::Burning;
        fireTimers[*picked] = level.fireLifespan;
        // A window that was just lit must not be picked again in the same cycle.
        candidates.erase(picked);
    }
    return count >= 1;
}

bool FireCycle::Extinguish(int window) {
    // An index past the end is refused, as is a window already splashing, so a second tap gains
    // nothing.
    if (window >= std::ssize(windows) || windows[window] != Window::Burning) return false;
    windows[window] = Window::Splashing;
    fireTimers[window] = SplashDuration;
    return true;
}

void FireCycle::ExtinguishAll() {
    std::ranges::replace_if(windows, [](Window window) { return window >= Window::Burning; }, Window::Open);
}

}  // namespace Velmora
