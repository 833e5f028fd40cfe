#pragma once

#include <functional>

namespace Velmora {

class MissionObjective;

// What leads from the missions to where a goal is played: a lot, a menu with the cards that it takes, another screen or
// the world map. Empty if there is no such place.
std::function<void()> WayToGoal(const MissionObjective& objective);

// To a building that shows what a goal about needs is about, for the lesson that explains them.
std::function<void()> WayToNeed(const MissionObjective& objective);

}  // namespace Velmora
