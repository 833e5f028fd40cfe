#pragma once

namespace Velmora {

// Teaches the robot the step "play on" and the values "tutorial" and "tutorial completed" (docs/tutorials.md).
void AddTutorialRobotWords();

}  // namespace Velmora
