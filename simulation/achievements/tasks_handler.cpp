/*
 * Builds the rows of the achievements screen from the tasks it holds and from the state of their
 * tiers, which the missions handler keeps. A request opens a category, and each matching task puts
 * a row in a waiting list and asks for its description. Responses move the rows from that list
 * into the category, which is answered once none of its rows is waiting. A claim is passed to the
 * mission of the tier, and UpdateTaskWithNewTier then sends a single row for the tier that has
 * become current.
 */
#include "simulation/achievements/tasks_handler.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "core/messaging/message_communicator.h"
#include "engine/base/enum.h"
#include "simulation/achievements/achievement_localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/missions/mission_modules.h"
#include "simulation/modules/missions/task_modules.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {

namespace {

const std::vector<UniqueId>& TiersOf(const GameEntity& task) {
    return task.Require<TaskContentModule>().TierMissions();
}

// Turns the state of a row back into a mission status, because the missions handler looks a
// mission up by id and status together.
MissionStatus GetMissionStateFromTaskState(TaskState state) {
    if (state == TaskState::InProgress) return MissionStatus::InProgress;
    return state == TaskState::Claimable ? MissionStatus::PendingReward : MissionStatus::Completed;
}

// The lowest rank comes first on the screen: claimable, then running, then completed.
int RankOf(const TaskEntry& entry) {
    return entry.taskState == TaskState::Claimable ? 0 : entry.taskState == TaskState::InProgress ? 1 : 2;
}

// Drops the fraction, so 4.9 of 5 shows as 4. Zero, negative values and NaN give 0, and large
// values stop at the int maximum, because casting a double beyond it is undefined.
int WholePart(double value) {
    return value > 0 ? static_cast<int>(std::min<double>(value, std::numeric_limits<int>::max())) : 0;
}

}  // namespace

// A task whose id is already there is ignored, so the first entity stays until ClearTasks.
void TasksHandler::AddTask(const GameEntityPtr& task) {
    taskGameEntities.try_emplace(task->ContentId(), task);
}

// Tiers count from 1: of three tiers, tier 3 is index 2, while 0 and 4 give the empty id, as does
// an unknown task.
UniqueId TasksHandler::MissionOfTier(const UniqueId& taskId, int tier) const {
    const auto task = taskGameEntities.find(taskId);
    if (task == taskGameEntities.end()) return {};
    const auto& tiers = TiersOf(*task->second);
    return tier >= 1 && tier <= std::ssize(tiers) ? tiers[tier - 1] : UniqueId();
}

// --- rows ---

std::pair<TaskState, int> TasksHandler::EvaluateCurrentAchievementStateAndTier(
    const std::vector<UniqueId>& tiers) const {
    // The first tier that is not completed decides. If tiers 1 and 2 both wait for their reward,
    // the result is tier 1, and tier 2 shows only after tier 1 is claimed. With all completed the
    // last tier is returned, which is 0 for an empty list.
    const int count = static_cast<int>(tiers.size());
    for (int tier = 1; tier <= count; ++tier) {
        if (missionsHandler.IsMissionCompleted(tiers[tier - 1])) continue;
        const bool isClaimable = missionsHandler.HasMissionPendingReward(tiers[tier - 1]);
        return {isClaimable ? TaskState::Claimable : TaskState::InProgress, tier};
    }
    return {TaskState::Completed, count};
}

// Needs a tier of at least 1, so callers leave out tasks without tiers.
void TasksHandler::CreateAchievementEntry(const UniqueId& filterId, const GameEntityPtr& task,
                                          TaskState state, int tier) {
    const UniqueId missionId = TiersOf(*task)[tier - 1];
    const MissionStatus status = GetMissionStateFromTaskState(state);
    const GameEntityPtr mission = missionsHandler.GetMissionGameEntityByIdAndStatus(missionId, status);
    // No row is put in the waiting list here, so a missing mission cannot hold up the answer for
    // its category.
    if (!mission)
        return DebugTools::LogError("[TasksHandler] {0} : {1} NOT FOUND", missionId, EnumName(status));

    const auto& data = task->Require<TaskDataModule>();
    const auto& objectives = mission->Require<MissionObjectiveModule>();
    // At least 1, so that no row shows a total of zero.
    const int target = std::max(WholePart(objectives.ProgressTotal()), 1);
    // The response is matched against this list, so the row goes in before the request is sent.
    // Unless the tier is running, the numerator is the target itself: 30 packs against a target of
    // 5 show as 5/5.
    taskEntriesWaitingForLocalization.push_back(
        {filterId,
         {.taskId = task->ContentId(),
          .currentTaskTier = tier,
          .maxTaskTier = static_cast<int>(TiersOf(*task).size()),
          .objectiveNumerator =
              state == TaskState::InProgress ? WholePart(objectives.ProgressValue()) : target,
          .objectiveDenominator = target,
          .titleLocalizationKey = data.TitleLocKey(),
          .descriptionLocalizationKey = data.DescriptionLocKey(),
          .taskState = state,
          .rewards = mission->Require<RewardModule>().Rewards(),
          .taskType = EnumName(data.GetTaskType())}});
    communicator.Send(AchievementLocalizationRequest{.filterId = filterId,
                                                     .achievementId = task->ContentId(),
                                                     .objectiveTargetValue = target,
                                                     .taskDataModule = {task, &data},
                                                     .missionObjectiveModule = {mission, &objectives}});
}

void TasksHandler::RequestAchievementEntriesForUniqueId(const AchievementEntriesByUniqueIdRequest& request) {
    // The request is kept because the reply is sent later, when the last description arrives.
    openCategories[request.filterId] = {Keep(request), {}};
    for (const auto& [id, task] : taskGameEntities) {
        if (request.filterId.Match(id).MatchFail() || TiersOf(*task).empty()) continue;
        const auto [state, tier] = EvaluateCurrentAchievementStateAndTier(TiersOf(*task));
        CreateAchievementEntry(request.filterId, task, state, tier);
    }
    // Answers at once when no task matched, since no response would come to trigger it.
    AnswerIfComplete(request.filterId);
}

void TasksHandler::OnAchievementLocalizationResponseReceived(
    const AchievementLocalizationResponse& response) {
    // Both ids are compared, because one achievement can wait for its category and for an update
    // after a claim at the same time.
    const auto waiting =
        std::ranges::find_if(taskEntriesWaitingForLocalization, [&](const WaitingEntry& row) {
            return row.filterId == response.filterId && row.entry.taskId == response.achievementId;
        });
    if (waiting == taskEntriesWaitingForLocalization.end()) return;
    // Moved out before the erase, which invalidates the iterator. The row must also have left the
    // list before AnswerIfComplete counts those still waiting.
    TaskEntry entry = std::move(waiting->entry);
    taskEntriesWaitingForLocalization.erase(waiting);
    entry.descriptionParameters = response.descriptionParameters;

    if (response.filterId.IsEmpty()) {
        communicator.Send(UpdateAchievementDisplay{.achievementEntry = std::move(entry)});
    } else if (openCategories.contains(response.filterId)) {
        openCategories.at(response.filterId).entries.push_back(std::move(entry));
        AnswerIfComplete(response.filterId);
    }
}

void TasksHandler::AnswerIfComplete(const UniqueId& filterId) {
    if (std::ranges::count(taskEntriesWaitingForLocalization, filterId, &WaitingEntry::filterId) > 0) return;
    // The category is closed before the reply goes out. The stable sort keeps rows of equal rank
    // in the order in which their descriptions came back.
    OpenCategory category = std::move(openCategories.at(filterId));
    openCategories.erase(filterId);
    std::ranges::stable_sort(category.entries, {}, RankOf);
    communicator.Reply(*category.request,
                       {.filterId = filterId, .achievementsEntries = std::move(category.entries)});
}

// --- claims ---

int TasksHandler::CountAchievementsToClaim() const {
    // Counts achievements and not tiers: one with two tiers waiting for their reward counts once.
    return static_cast<int>(std::ranges::count_if(taskGameEntities, [this](const auto& task) {
        return EvaluateCurrentAchievementStateAndTier(TiersOf(*task.second)).first == TaskState::Claimable;
    }));
}

bool TasksHandler::ClaimRewards(const UniqueId& taskId, int tier) {
    // An unknown task or tier arrives here as the empty id. The broadcast follows only a claim
    // that succeeded.
    if (!missionsHandler.ClaimRewards(MissionOfTier(taskId, tier))) return false;
    communicator.Broadcast(AchievementRewardsClaimed{.achievementId = taskId, .claimableTier = tier});
    return true;
}

void TasksHandler::UpdateTaskWithNewTier(const UniqueId& taskId, int claimedTier) {
    // Also covers an unknown task, so the lookup below cannot throw.
    if (MissionOfTier(taskId, claimedTier).IsEmpty()) return;
    const GameEntityPtr& task = taskGameEntities.at(taskId);
    const auto [state, tier] = EvaluateCurrentAchievementStateAndTier(TiersOf(*task));
    // The empty category marks the row as an update of the screen, which is sent alone and not
    // collected for a reply.
    CreateAchievementEntry({}, task, state, tier);
}

void TasksHandler::DebugCompleteLatestMission(const UniqueId& taskId, int tier) {
    missionsHandler.DebugCompleteMission(MissionOfTier(taskId, tier));
}

}  // namespace Velmora
