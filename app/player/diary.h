#pragma once

#include <string>

namespace Velmora {

class Robot;

// What has happened since the automatic player first played in this run of the program.
namespace PlayerDiary {

// From now on it counts the game's actions, also across soft restarts and journeys.
void Open();
// The actions with a verb and a goal, which may be made of tags: "WinAuction:Property".
int TimesDone(const std::string& action);
// One line of the log: the effort so far, and what it has brought.
void Write(const Robot& robot);

}  // namespace PlayerDiary

}  // namespace Velmora
