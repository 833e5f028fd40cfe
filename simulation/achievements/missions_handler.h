#pragma once

#include <functional>

#include "core/actions/evaluation_parameters.h"
#include "core/save/save_container.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"
#include "messages/missions.h"
#include "schema/save/missions/achievement_save.h"
#include "simulation/conditions/evaluation_report_aggregator.h"

namespace Velmora {

class MessageCommunicator;
class ServiceProviderBase;
struct LoadDataResponse;

// The tiers of all achievements. They are missions that all run at once, and are paid when they are claimed.
class MissionsHandler {
public:
    using ContextTest = std::function<bool(const UniqueId& missionId)>;

    // The id names the records. Missions that fail the test rest for the time being.
    MissionsHandler(const UniqueId& id, MessageCommunicator& communicator, ServiceProviderBase& ownerProvider,
                    ContextTest isContextValid, std::function<int()> countAchievementsToClaim);

    void TryAddMission(const GameEntityPtr& entity);  // one that it has already stays as it is
    GameEntityPtr GetMissionGameEntityByIdAndStatus(const UniqueId& id, MissionStatus status) const;
    bool IsMissionCompleted(const UniqueId& id) const;
    bool HasMissionPendingReward(const UniqueId& id) const;

    void RefreshMissions(const EvaluationParameters& action);
    void RefreshMissionsWithReport(std::span<const EvaluationParameters> lines);
    void RequestReportForMissions(const UniqueId& verb);
    void RequestDueReports();               // once for all actions of a frame that call for them
    bool ClaimRewards(const UniqueId& id);  // false unless the mission waited for it
    void DebugCompleteMission(const UniqueId& id);

    // From here to LoadData actions are kept for later, and nothing is saved.
    void AwaitRecords() { isLoaded = false; }
    void RetrieveAchievementLoadableData(AppSaveList& saves) const;
    void LoadData(const LoadDataResponse& response);
    void RetrieveSaveData(AppSaveList& saves) const;

private:
    void CheckForCompletedMissions(const EvaluationParameters& action);
    void PayRewards(const GameEntity& mission);
    void BuildAndSendCachedReports();
    void SendNotification();

    const UniqueId uniqueId;
    MessageCommunicator& communicator;
    ServiceProviderBase& ownerProvider;
    const ContextTest isContextValid;
    const std::function<int()> countAchievementsToClaim;
    MissionLists missions;
    // Progress, by category, in what the next tables may bring back.
    OrderedMap<UniqueId, std::vector<AchievementSave>> absent;
    EvaluationReportAggregator reportAggregator{ReportFor::Achievements};
    bool isLoaded = false;
    bool areReportsDue = false;
    std::vector<EvaluationParameters> postponedActions;
};

}  // namespace Velmora
