#pragma once

#include <functional>

namespace Velmora {

class MissionObjective;

// What leads from the missions to where a goal is played: a lot, a menu with the cards that it takes, another screen or
// the world map. Empty if there is no such place.
std::function<void()> WayToGoal(const MissionObjective& objective);

}  // namespace Velmora
