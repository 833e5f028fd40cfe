#pragma once

#include "messages/achievements.h"
#include "simulation/achievements/missions_handler.h"

namespace Velmora {

struct AchievementLocalizationResponse;

// Turns achievements and the state of their tiers into the rows of the screen, and carries out claims.
class TasksHandler {
public:
    TasksHandler(const UniqueId& id, MessageCommunicator& communicator, ServiceProviderBase& ownerProvider,
                 MissionsHandler::ContextTest isContextValid)
        : communicator(communicator),
          missionsHandler(id, communicator, ownerProvider, std::move(isContextValid),
                          [this] { return CountAchievementsToClaim(); }) {}

    MissionsHandler& Missions() { return missionsHandler; }
    void AddTask(const GameEntityPtr& task);
    void ClearTasks() { taskGameEntities.clear(); }

    // Answered when the descriptions of all its rows have come back.
    void RequestAchievementEntriesForUniqueId(const AchievementEntriesByUniqueIdRequest& request);
    void OnAchievementLocalizationResponseReceived(const AchievementLocalizationResponse& response);

    bool ClaimRewards(const UniqueId& taskId, int tier);  // false unless that tier was claimable
    void UpdateTaskWithNewTier(const UniqueId& taskId, int claimedTier);
    void DebugCompleteLatestMission(const UniqueId& taskId, int tier);

private:
    // A row without a category updates the screen after a claim.
    struct WaitingEntry {
        UniqueId filterId;
        TaskEntry entry;
    };
    struct OpenCategory {
        std::shared_ptr<const AchievementEntriesByUniqueIdRequest> request;
        std::vector<TaskEntry> entries;
    };

    UniqueId MissionOfTier(const UniqueId& taskId, int tier) const;  // the empty id when there is none
    std::pair<TaskState, int> EvaluateCurrentAchievementStateAndTier(
        const std::vector<UniqueId>& tiers) const;
    void CreateAchievementEntry(const UniqueId& filterId, const GameEntityPtr& task, TaskState state,
                                int tier);
    void AnswerIfComplete(const UniqueId& filterId);
    int CountAchievementsToClaim() const;

    MessageCommunicator& communicator;
    MissionsHandler missionsHandler;
    OrderedMap<UniqueId, GameEntityPtr> taskGameEntities;
    std::vector<WaitingEntry> taskEntriesWaitingForLocalization;
    OrderedMap<UniqueId, OpenCategory> openCategories;
};

}  // namespace Velmora
