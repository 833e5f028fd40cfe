#pragma once

#include <optional>

#include "core/services/service_communicator_behaviour.h"
#include "simulation/achievements/tasks_handler.h"

namespace Velmora {

class AchievementsService;
struct KillSwitchStatusesBroadcast;

// Owns the achievements, and knows which of them count in the open city.
class AchievementsServiceProvider final
    : public ProviderFor<AchievementsService, AchievementsServiceProvider> {
public:
    // Also the name of the feature's switch at the backend, and of its records.
    static UniqueId ProviderId();
    static const std::vector<UniqueId>& FiltersToUse();  // the categories
    static UniqueId GetAchievementCategory(const UniqueId& id);
    int Priority() const override { return 0; }

    void Initialize(MessageCommunicator& communicator);
    TasksHandler& Tasks() { return *tasksHandler; }
    void SetCityId(const UniqueId& id) { currentCityId = id; }
    bool IsContextValid(const UniqueId& missionId) const;
    void ClaimTaskRewards(const UniqueId& taskId, int tier);

    void RetrieveSaveData(AppSaveList& saves) override { Tasks().Missions().RetrieveSaveData(saves); }
    void RetrieveLoadableData(AppSaveList& saves) override {
        Tasks().Missions().RetrieveAchievementLoadableData(saves);
    }

private:
    void OnSoftRestart() override { Tasks().ClearTasks(); }

    std::optional<TasksHandler> tasksHandler;
    UniqueId currentCityId;
};

// Dormant until the backend switches the feature on, which has to happen before the player's data is loaded.
class AchievementsService final
    : public ServiceCommunicatorBehaviour<AchievementsService, AchievementsServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnUpdate() override {
        if (auto* provider = GetFirstValidProvider()) provider->Tasks().Missions().RequestDueReports();
    }
    void OnRegister(AchievementsServiceProvider& provider) override { provider.Initialize(Communicator()); }
    void OnKillSwitches(const KillSwitchStatusesBroadcast& statuses);
    void SubscribeToLoading();
    void SubscribeToPlay();

    void RequestAchievementEntities(std::vector<UniqueId> ids, TagMatchResult match);
    void OnEntities(const GameEntityByIdResponse& response);
    void OnRecordsLoaded(const LoadDataResponse& response) {
        Provider().Tasks().Missions().LoadData(response);
    }
    void OnDataRequest(const AchievementsDataRequest& request);
    void OnCategory(const AchievementEntriesByUniqueIdResponse& response);
    AchievementsServiceProvider& Provider() const;

    bool isFeatureActive = false;
    int openEntityRequests = 0;
    std::shared_ptr<const AchievementsDataRequest> dataRequest;
    OrderedMap<UniqueId, std::vector<TaskEntry>> entriesByCategory;
};

}  // namespace Velmora
