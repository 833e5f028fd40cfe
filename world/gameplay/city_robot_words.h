#pragma once

namespace Velmora {

// Teaches the robot the city; docs/input.md lists the words.
void AddCityRobotWords();

}  // namespace Velmora
