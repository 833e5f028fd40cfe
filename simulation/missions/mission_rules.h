#pragma once

#include "messages/entities.h"
#include "messages/missions.h"

namespace Velmora {

class ConditionSet;
class EvaluationParameters;
class EvaluationReportAggregator;
class MessageCommunicator;

// What mission groups and achievements do alike with their missions.
namespace MissionRules {

bool IsMission(const GameEntity& entity);  // it has an id, objectives and rewards
bool IsOpen(const GameEntity& mission);    // available and unlocked, as far as it has such conditions
ConditionSet& ObjectivesOf(const GameEntity& mission);

GameEntityPtr Find(const MissionLists::List& list, const UniqueId& id);
// To the end of the other list. Returns the mission, or nullptr when the first list doesn't have it.
GameEntityPtr Move(MissionLists& missions, const UniqueId& id, MissionStatus from, MissionStatus to);
MissionLists::List TakeAll(MissionLists& missions);
void Sort(MissionLists::List& list);

// Holds an action against the objectives and announces those that it meets. Returns whether there is anything
// new to save.
bool Advance(const GameEntity& mission, const EvaluationParameters& action,
             MessageCommunicator& communicator);

bool HasObjectiveWithVerb(const MissionLists::List& list, const UniqueId& verb);
bool NeedsReportAfter(const MissionLists::List& list, const UniqueId& actionVerb);
void RequestReports(const MissionLists::List& list, EvaluationReportAggregator& aggregator);

}  // namespace MissionRules

}  // namespace Velmora
