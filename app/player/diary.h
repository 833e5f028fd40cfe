#pragma once

#include <string>

#include "simulation/entities/game_entity.h"

namespace Velmora {

class Robot;
class WorldProperty;

// What has happened since the automatic player first played in this run of the program.
namespace PlayerDiary {

// From now on it counts the game's actions, also across soft restarts and journeys.
void Open();
// The actions with a verb and a goal, which may be made of tags: "WinAuction:Property".
int TimesDone(const std::string& action);
// One line of the log: the effort so far, and what it has brought.
void Write(const Robot& robot);

// A line at the beginning and one at the end of each visit to a city: what there still is to pay for, and what with
// (tools/weight). Only the first of several beginnings counts, and the first end.
void BeginVisit(const Robot& robot);
void EndVisit(const Robot& robot);
// What a new building of four or five stars costs, and the rent that it would bring where the game proposes to put it.
void JudgeProposal(const GameEntityPtr& card, const WorldProperty& lot);

}  // namespace PlayerDiary

}  // namespace Velmora
