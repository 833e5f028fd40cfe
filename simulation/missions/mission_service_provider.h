#pragma once

#include <span>

#include "core/actions/evaluation_parameters.h"
#include "core/ids/identifiable.h"
#include "core/services/service_provider.h"
#include "messages/entities.h"
#include "messages/missions.h"
#include "schema/save/missions/mission_save.h"
#include "simulation/conditions/evaluation_report_aggregator.h"

namespace Velmora {

class MessageCommunicator;
struct MissionGroupSave;

// A group of missions: those whose ids have the tags of its own. It moves them from status to status as game
// actions come in.
//
//   MissionServiceProvider: { contentId: CityObjective, canSaveMissionStatus: true }
class MissionServiceProvider : public ServiceProviderBehaviour, public IIdentifiable {
public:
    static void Describe(Description& group);
    UniqueId GetUniqueId() const override { return contentId; }
    void SetUniqueId(const UniqueId& id) override;  // throws: the id comes with the scene
    int Priority() const override { return 0; }

    std::shared_ptr<const MissionLists> GetMissions() const { return missions; }
    const MissionLists::List& operator[](MissionStatus status) const { return (*missions)[status]; }
    bool HasPendingRewards() const { return !(*this)[MissionStatus::PendingReward].empty(); }
    bool HasNewMissions() const { return !(*this)[MissionStatus::InProgress].empty(); }

    // --- loading: first the entities, then the record if it keeps one ---
    bool CanSaveMissionStatus() const { return canSaveMissionStatus; }
    void SetMissions(std::span<const GameEntityPtr> entities);
    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const MissionGroupSave& record);
    void RetrieveSaveData(AppSaveList& saves) override;
    void Clean() override;

    // --- playing ---
    void RefreshMissions(const EvaluationParameters& action);
    void RefreshMissionsWithReport(std::span<const EvaluationParameters> lines);
    void RequestReportForMissions(const UniqueId& verb);
    virtual void OnAccessSatisfied(const UniqueId& id);  // it has become available, or unlocked
    void CompleteMission(const UniqueId& id);            // its reward was collected
    // Puts missions back in progress whose objectives have fallen back while they waited for their claim.
    void HandlePendingRewards(const EvaluationParameters& action);

    // --- for developers ---
    void DebugMeetObjectives(const UniqueId& id);
    void DebugReactivate(const UniqueId& id);

protected:
    virtual void TriageMission(const GameEntityPtr& mission);
    virtual bool TryActivateNewMissions();
    // For the missions of which the record knows nothing. They are among the unavailable ones.
    virtual void HandleMissionUpgrade(const MissionLists::List& leftOver);
    virtual void OnMissionPendingReward(const GameEntity& mission) {}
    virtual void OnPendingRewardMissionReactivated(const GameEntity& mission) {}

    static MessageCommunicator& Communicator();  // the service's, to which the reward service responds
    MissionLists::List& ListOf(MissionStatus status) { return (*missions)[status]; }

    UniqueId contentId;
    bool canSaveMissionStatus = false;
    int maxActiveMissions = 3;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override { Clean(); }
    void Begin();
    void Refresh(std::span<const EvaluationParameters> lines);
    void CheckForCompletedMissions(const EvaluationParameters& action);
    void MoveToPendingReward(const UniqueId& id);
    void SendRewardRequest(const GameEntity& mission);
    void SortMissions();
    void RequestReports();

    const std::shared_ptr<MissionLists> missions = std::make_shared<MissionLists>();
    std::vector<MissionSave> absent;  // what the next tables may bring back
    EvaluationReportAggregator reportAggregator{ReportFor::Missions};
    // Before its record is there the group would complete, and pay for, missions that are long done.
    bool isLoaded = false;
    std::vector<EvaluationParameters> postponedActions;
};

// The group of the ventures. Call InitializeVentures before its object becomes active.
class VentureMissionServiceProvider final : public MissionServiceProvider {
public:
    static constexpr int MAX_ACTIVE_VENTURES = 3;

    void InitializeVentures() {
        contentId = UniqueId::Create<Tags::Venture>();
        maxActiveMissions = MAX_ACTIVE_VENTURES;
    }
};

}  // namespace Velmora
