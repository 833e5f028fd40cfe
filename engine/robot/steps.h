#pragma once

#include "engine/robot/robot.h"

namespace Velmora {

// What follows a step's name.
const TextNode& SubjectOf(const TextNode& step);
// An option that holds a number of 0 or more.
double NumberOr(const TextNode& step, std::string_view option, double otherwise);

// The steps that need nothing of the game.
void AddBasicRobotSteps();
// Throws for mistakes in a basic step that show before it is played.
void CheckRobotStep(const std::string& name, const TextNode& step);

// Seeded random play; see docs/robot.md.
void Roam(Robot& robot, const TextNode& step);

}  // namespace Velmora
