/*
 * Looks missions up in status lists, moves them between those lists and holds actions against
 * their objectives. It keeps no state: the caller owns the lists and passes them in. What reads
 * objectives goes through Require, so it expects entities that have passed IsMission.
 */
#include "simulation/missions/mission_rules.h"

#include <algorithm>

#include "core/actions/game_action_message.h"
#include "simulation/conditions/evaluation_report_aggregator.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/content_access_module.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora::MissionRules {

namespace {

// False for an empty list. The search ends at the first objective that passes the test.
bool AnyObjective(const MissionLists::List& list, const auto& test) {
    return std::ranges::any_of(list, [&](const GameEntityPtr& mission) {
        return std::ranges::any_of(mission->Require<MissionObjectiveModule>().Objectives(), test);
    });
}

}  // namespace

bool IsMission(const GameEntity& entity) {
    return entity.GetModule<MissionModule>() && entity.GetModule<MissionObjectiveModule>() &&
           entity.GetModule<RewardModule>();
}

// A mission without any ContentAccessModule is open, since all_of over nothing is true. With
// several, one unsatisfied module keeps it closed.
bool IsOpen(const GameEntity& mission) {
    return std::ranges::all_of(mission.GetAllModulesFromAny<ContentAccessModule>(),
                               &ContentAccessModule::Satisfied);
}

ConditionSet& ObjectivesOf(const GameEntity& mission) {
    return mission.Require<MissionObjectiveModule>().GetConditionSet();
}

GameEntityPtr Find(const MissionLists::List& list, const UniqueId& id) {
    const auto found = std::ranges::find(list, id, &GameEntity::ContentId);
    return found == list.end() ? nullptr : *found;
}

GameEntityPtr Move(MissionLists& missions, const UniqueId& id, MissionStatus from, MissionStatus to) {
    // A pointer of its own, which stays usable after the list entry is erased. An unknown id
    // leaves both lists as they were.
    const GameEntityPtr mission = Find(missions[from], id);
    if (!mission) return nullptr;
    std::erase(missions[from], mission);
    missions[to].push_back(mission);
    return mission;
}

MissionLists::List TakeAll(MissionLists& missions) {
    MissionLists::List all;
    for (const MissionStatus status : MissionLists::Statuses) {
        // The exchange leaves each status list empty, so no mission is listed twice when the
        // caller places them again.
        for (auto& mission : std::exchange(missions[status], {})) all.push_back(std::move(mission));
    }
    return all;
}

void Sort(MissionLists::List& list) {
    // Stable, so missions that compare equal keep their order however often a list is sorted.
    std::ranges::stable_sort(
        list, [](const GameEntityPtr& a, const GameEntityPtr& b) { return GameEntity::Compare(*a, *b) < 0; });
}

bool Advance(const GameEntity& mission, const EvaluationParameters& action,
             MessageCommunicator& communicator) {
    ConditionSet& objectives = ObjectivesOf(mission);
    // Asked before TrySatisfy, which may change the state that the answer depends on. An action
    // can concern an objective without completing it, and that progress has to be saved too.
    const bool isConcerned = objectives.CanTrySatisfy(action);
    if (objectives.TrySatisfy(action)) {
        GameActionMessage::Broadcast<Tags::ObjectiveComplete>(communicator, {mission.ContentId()});
        communicator.Send(InvokeMissionSaveDirect{});
    }
    return isConcerned || objectives.result.IsMet();
}

bool HasObjectiveWithVerb(const MissionLists::List& list, const UniqueId& verb) {
    return AnyObjective(list,
                        [&](const MissionObjective* objective) { return objective->TargetVerb() == verb; });
}

bool NeedsReportAfter(const MissionLists::List& list, const UniqueId& actionVerb) {
    return AnyObjective(list, [&](const MissionObjective* objective) {
        return objective->CanTriggerReportEvaluation(actionVerb);
    });
}

void RequestReports(const MissionLists::List& list, EvaluationReportAggregator& aggregator) {
    for (const GameEntityPtr& mission : list) aggregator.CheckAutocompleteConditions(ObjectivesOf(*mission));
    aggregator.SendCachedReports();
}

}  // namespace Velmora::MissionRules
