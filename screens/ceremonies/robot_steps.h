#pragma once

namespace Velmora {

// Teaches the robot the value "ceremony" and the step "finish ceremonies".
void AddCeremonyRobotWords();

}  // namespace Velmora
