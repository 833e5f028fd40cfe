#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "simulation/missions/mission_service_provider.h"

namespace Velmora {

class NarrativeProgress;

// The missions of one episode, which run one after the other. It lives while the episode is the current one.
class NarrativeMissionServiceProvider final : public MissionServiceProvider, public INarrativeMissionProxy {
public:
    static constexpr int MAX_ACTIVE_NARRATIVE_MISSIONS = 1;
    static constexpr double DESTROY_DELAY = 0.1;

    // Before its object becomes active.
    void InitializeNarrativeContent(std::shared_ptr<NarrativeProgress> progress, GameEntityPtr episode);
    // Its record goes, too: from now on the place in the story says that these missions are done.
    void SetToDestroyAtNextSave();
    bool IsOver() const { return destroyAtNextSave; }

    bool CheckAllMissionComplete() const;
    GameEntityPtr CurrentMission() const;  // the one in progress, else the one that waits for its claim
    UniqueId GetNarrativePeepStory() const;

    const GameEntityPtr& NarrativeOwnerEntity() const { return narrativeOwnerEntity; }
    UniqueId ContentId() const override { return contentId; }
    UniqueId NarrativeOwnerUniqueId() const override;
    int NumCompletedMissions() const override;
    int NumTotalMissions() const override;

    void RetrieveSaveData(AppSaveList& saves) override;
    void OnAccessSatisfied(const UniqueId&) override {}

private:
    bool IsProviderValid() const override { return isProviderValid; }
    void TriageMission(const GameEntityPtr& mission) override;
    bool TryActivateNewMissions() override;
    void HandleMissionUpgrade(const MissionLists::List& leftOver) override;
    void OnMissionPendingReward(const GameEntity& mission) override;
    void OnPendingRewardMissionReactivated(const GameEntity& mission) override;
    void OnMissionChanged(const GameEntity& mission, MissionStatus status);

    GameEntityPtr narrativeOwnerEntity;
    std::shared_ptr<NarrativeProgress> narrativeProgress;
    bool destroyAtNextSave = false;
    bool isProviderValid = true;
};

struct ReparentNarrativeMissionServiceProvider : DirectMessage {
    Ref<NarrativeMissionServiceProvider> provider;
};

// Keeps the objects of the episodes' groups, and destroys them when the city is left.
class NarrativeMissionContainer final : public CommunicatorBehaviour {
    void SetupCommunicatorCallback() override;
    void Clean();

    std::vector<Ref<NarrativeMissionServiceProvider>> adopted;
};

}  // namespace Velmora
