/*
 * Keeps a group's missions in one list per status and moves them along: to InProgress when their
 * access conditions hold, to PendingReward when their objectives are met, and to Completed when
 * the reward is collected. SetMissions has to come first. A group that saves then waits for
 * LoadData, while others begin at once. Begin marks the group as loaded and works off the actions
 * that came in before.
 */
#include "simulation/missions/mission_service_provider.h"

#include "core/actions/game_action_message.h"
#include "core/ids/field_kinds.h"
#include "engine/scene/description.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"
#include "simulation/missions/mission_saves.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

using enum MissionStatus;

void MissionServiceProvider::Describe(Description& group) {
    using Self = MissionServiceProvider;
    group.Add<&Self::contentId, &Self::canSaveMissionStatus, &Self::maxActiveMissions>();
}

void MissionServiceProvider::SetUniqueId(const UniqueId&) {
    throw StateError("The id of a mission group comes with its scene");
}

void MissionServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    MissionService::ReceiveIdentificationFor(*this, action);
}

MessageCommunicator& MissionServiceProvider::Communicator() {
    return MissionService::Instance()->Communicator();
}

// --- loading and saving ---

void MissionServiceProvider::SetMissions(std::span<const GameEntityPtr> entities) {
    for (const GameEntityPtr& entity : entities) {
        if (MissionRules::IsMission(*entity)) TriageMission(entity);
    }
    if (!canSaveMissionStatus) Begin();
}

void MissionServiceProvider::TriageMission(const GameEntityPtr& mission) {
    // Open missions go straight to InProgress whatever their number. maxActiveMissions is applied
    // in TryActivateNewMissions.
    ListOf(MissionRules::IsOpen(*mission) ? InProgress : Unavailable).push_back(mission);
}

void MissionServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(std::make_shared<MissionGroupAppSave>(GetUniqueId()));
}

void MissionServiceProvider::LoadData(const MissionGroupSave& record) {
    MissionLists::List leftOver;
    // An empty record leaves the triage of SetMissions as it stands. Otherwise all missions are
    // taken out of their lists and placed anew, since the saved status counts for more than the
    // triage.
    if (!record.missionSaves.empty()) {
        leftOver = MissionRules::TakeAll(*missions);
        MissionRules::Sort(leftOver);
        absent = MissionEntries::Restore(record.missionSaves, leftOver, *missions);
        // In a story, the next one has taken the place of one that was running.
        if (maxActiveMissions == 1)
            std::erase_if(absent, [](const MissionSave& entry) {
                return entry.missionStatus != MissionSaveStatus::Completed;
            });
        ListOf(Unavailable).insert(ListOf(Unavailable).end(), leftOver.begin(), leftOver.end());
    }
    SortMissions();
    HandleMissionUpgrade(leftOver);
    Begin();
}

void MissionServiceProvider::HandleMissionUpgrade(const MissionLists::List& leftOver) {
    // While a mission is in progress, the left-over ones stay unavailable and come in through
    // TryActivateNewMissions as places become free. Only when none is in progress are they triaged
    // as in a new game.
    if (HasNewMissions()) return;
    for (const GameEntityPtr& mission : leftOver) {
        // Taken out first, as TriageMission appends and the mission would otherwise be listed
        // twice.
        std::erase(ListOf(Unavailable), mission);
        TriageMission(mission);
    }
}

void MissionServiceProvider::Begin() {
    isLoaded = true;
    SortMissions();
    // The reward service doesn't save what it stores.
    for (const GameEntityPtr& mission : ListOf(PendingReward)) SendRewardRequest(*mission);
    RequestReports();
    // Needed even without postponed actions, because Refresh also activates missions. The exchange
    // leaves the member empty.
    Refresh(std::exchange(postponedActions, {}));
}

void MissionServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Before loading is done the lists hold only the triage, and saving that would overwrite the
    // player's progress.
    if (!canSaveMissionStatus || !isLoaded) return;
    const auto record = std::make_shared<MissionGroupAppSave>(GetUniqueId());
    for (const MissionStatus status : MissionLists::Statuses) {
        for (const GameEntityPtr& mission : ListOf(status))
            MissionEntries::Add(*record, record->data.missionSaves, status, *mission);
    }
    std::ranges::copy(absent, std::back_inserter(record->data.missionSaves));
    saves.push_back(record);
}

// Empties the shared lists in place, so holders of the pointer from GetMissions see the change
// too. Actions are postponed again until the next Begin.
void MissionServiceProvider::Clean() {
    *missions = {};
    absent.clear();
    isLoaded = false;
    postponedActions.clear();
}

// --- playing ---

void MissionServiceProvider::RefreshMissions(const EvaluationParameters& action) {
    if (!isLoaded) return postponedActions.push_back(action);
    Refresh({&action, 1});
    if (MissionRules::NeedsReportAfter(ListOf(InProgress), action.TargetVerb())) RequestReports();
}

void MissionServiceProvider::RefreshMissionsWithReport(std::span<const EvaluationParameters> lines) {
    // Early reports are dropped rather than postponed, as Begin requests new ones.
    if (isLoaded) Refresh(lines);
}

void MissionServiceProvider::Refresh(std::span<const EvaluationParameters> lines) {
    // Comes first, so that missions which start now are already held against these lines. A place
    // that is freed below is filled at the next Refresh: with a limit of 3 and 3 in progress, one
    // completion leaves 2 until then.
    const bool hasActivated = TryActivateNewMissions();
    for (const EvaluationParameters& line : lines) CheckForCompletedMissions(line);
    if (!hasActivated) return;
    SortMissions();
    Communicator().Broadcast(NewMissionsActivated{});
    RequestReports();
    MarkAsNeedsSaving();
}

bool MissionServiceProvider::TryActivateNewMissions() {
    bool hasActivated = false;
    // Goes over a copy, because Move erases from the list. With a limit of 3 and 2 in progress,
    // the first open mission is moved, the count reaches 3 and the loop ends.
    for (const GameEntityPtr& mission : MissionLists::List(ListOf(Unavailable))) {
        if (std::ssize(ListOf(InProgress)) >= maxActiveMissions) break;
        if (!MissionRules::IsOpen(*mission)) continue;
        MissionRules::Move(*missions, mission->ContentId(), Unavailable, InProgress);
        hasActivated = true;
    }
    return hasActivated;
}

void MissionServiceProvider::CheckForCompletedMissions(const EvaluationParameters& action) {
    for (const GameEntityPtr& mission : MissionLists::List(ListOf(InProgress))) {
        if (MissionRules::Advance(*mission, action, Communicator())) MarkAsNeedsSaving();
        // Asked separately, because Advance also returns true for progress that doesn't complete
        // the mission.
        if (MissionRules::ObjectivesOf(*mission).result.IsMet()) MoveToPendingReward(mission->ContentId());
    }
}

void MissionServiceProvider::MoveToPendingReward(const UniqueId& id) {
    // The mission must be in progress, as Move returns nullptr for any other and the result is
    // used unchecked.
    const GameEntityPtr mission = MissionRules::Move(*missions, id, InProgress, PendingReward);
    SortMissions();
    SendRewardRequest(*mission);
    OnMissionPendingReward(*mission);
    MarkAsNeedsSaving();
}

void MissionServiceProvider::SendRewardRequest(const GameEntity& mission) {
    Communicator().Send(mission.Require<RewardModule>().GetRewardRequest<StoreAvailableRewardRequest>());
}

void MissionServiceProvider::CompleteMission(const UniqueId& id) {
    // A second response for the same reward finds nothing in PendingReward, so it changes and
    // broadcasts nothing.
    if (!MissionRules::Move(*missions, id, PendingReward, Completed)) return;
    SortMissions();
    MarkAsNeedsSaving();
    GameActionMessage::BroadcastSynchronous<Tags::Complete>(Communicator(), {id}, -1);
}

void MissionServiceProvider::OnAccessSatisfied(const UniqueId& id) {
    const GameEntityPtr mission = MissionRules::Find(ListOf(Unavailable), id);
    if (!mission || !MissionRules::IsOpen(*mission)) return;
    MissionRules::Move(*missions, id, Unavailable, InProgress);
    SortMissions();
    MarkAsNeedsSaving();
}

void MissionServiceProvider::HandlePendingRewards(const EvaluationParameters& action) {
    for (const GameEntityPtr& mission : MissionLists::List(ListOf(PendingReward))) {
        ConditionSet& objectives = MissionRules::ObjectivesOf(*mission);
        objectives.TrySatisfy(action);
        // Only objectives that were satisfied before and aren't met now send a mission back.
        // TrySatisfy is called without Advance, so no ObjectiveComplete is announced here.
        if (!objectives.result.WasSatisfied() || objectives.result.IsMet()) continue;
        MissionRules::Move(*missions, mission->ContentId(), PendingReward, InProgress);
        OnPendingRewardMissionReactivated(*mission);
        MarkAsNeedsSaving();
    }
}

void MissionServiceProvider::RequestReportForMissions(const UniqueId& verb) {
    if (isLoaded && MissionRules::HasObjectiveWithVerb(ListOf(InProgress), verb)) RequestReports();
}

void MissionServiceProvider::RequestReports() {
    MissionRules::RequestReports(ListOf(InProgress), reportAggregator);
}

void MissionServiceProvider::SortMissions() {
    for (const MissionStatus status : MissionLists::Statuses) MissionRules::Sort(ListOf(status));
}

// --- for developers ---

void MissionServiceProvider::DebugMeetObjectives(const UniqueId& id) {
    const GameEntityPtr mission = MissionRules::Find(ListOf(InProgress), id);
    if (!mission) return;
    MissionRules::ObjectivesOf(*mission).MakeSatisfied();
    // The usual way on, so the reward request and the hook run as for a mission that was played.
    MoveToPendingReward(id);
}

void MissionServiceProvider::DebugReactivate(const UniqueId& id) {
    const GameEntityPtr mission = MissionRules::Move(*missions, id, Completed, InProgress);
    if (!mission) return;
    ConditionSet& objectives = MissionRules::ObjectivesOf(*mission);
    // The set and its objectives each have a result, and both are cleared. A set that still
    // counted as met could send the mission back to PendingReward at the next action.
    objectives.result = ConditionEvaluationResult();
    for (const auto& objective : objectives.Conditions()) {
        objective->result = ConditionEvaluationResult();
        objective->Restore({});
    }
    SortMissions();
    MarkAsNeedsSaving();
}

}  // namespace Velmora
