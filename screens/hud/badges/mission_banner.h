#pragma once

#include <deque>

#include "engine/animation/animator.h"
#include "messages/entities.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

class ICeremonyQueue;
class Image;
struct GetMissionsResponse;

enum class MissionBannerState { None, InState, OutState };

// Beside the banner's animator: tells when one of its states is left.
class MissionBannerStateBehaviour : public StateBehaviour {
public:
    Event<MissionBannerState> stateExitedAction;

    void OnStateExited(Animator&) override { stateExitedAction(stateID); }
    static void Describe(Description& behaviour);

private:
    MissionBannerState stateID = MissionBannerState::None;
};

// The banner beside the missions button. That of a new mission stays until the player has looked at it, that of
// a finished objective passes, and that of a complete mission stays until the next mission begins. Whoever comes to a
// city reads what is to be done next.
class MissionHudPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    static constexpr double ALERT_TIME = 3.5;  // from a banner's sound to its reminder

    void OnMissionObjectiveComplete(const GameActionMessage& action) override;

    void OnEnabled() override;
    void OnUpdate() override;
    static void Describe(Description& provider);

private:
    using Step = void (MissionHudPopupEventServiceProvider::*)();
    struct BannerState {
        bool isComplete = false;
        std::string localizedMessage;
        bool autoClose = false;
    };

    void Init() override;
    void FetchActiveMission(Step then);
    void OnMissions(const GetMissionsResponse& response);
    bool IsMissionSatisfied() const;
    int CompletedObjectives() const;
    std::string KeyOfKnownMission() const;
    void RememberMission() const;
    bool IsMissionKnown() const;

    void QueueCurrentBanner();
    void QueueNewMissionBanner();
    void QueueGoalBanner();
    void QueueInProgressBanner();
    void QueueCompletedBanner();
    void Queue(BannerState banner, const std::string& sound, const std::string& alert);
    void ShowNextBanner();
    void ClearBanners();
    void OnStateExited(MissionBannerState state);

    Ref<Animator> missionBannerAnimator;
    Ref<LocalizedText> bannerText;
    Ref<Image> giverFace;
    std::vector<Ref<SceneObject>> inProgressVisuals, completeVisuals;
    std::string playInTrigger = "PlayIn", playOutTrigger = "PlayOut";
    std::string newMissionKey, missionProgressKey, missionCompleteKey;
    std::string newMission, objectiveCompleted, missionCompleted;
    std::string newMissionAlert, objectiveCompletedAlert, missionCompletedAlert;

    GameEntityPtr activeMission;
    Ref<ICeremonyQueue> ceremonyQueue;
    Step onNewMissionReceived = nullptr;
    std::deque<BannerState> bannerQueue;
    bool missionViewed = false;
    bool processingBannerQueue = false;  // a banner is on the screen
    bool closesByItself = false;
    std::string upcomingAlertSound;
    double alertTimer = 0;
};

}  // namespace Velmora
