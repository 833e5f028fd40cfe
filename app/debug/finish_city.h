#pragma once

namespace Velmora {

// Teaches the robot the cheat `finish city: AC`; see docs/robot.md. The benchmarks use it in the players' build, too.
void AddFinishCityRobotStep();

}  // namespace Velmora
