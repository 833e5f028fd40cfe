/*
 * Plays mission banners one after another on an animator. FetchActiveMission asks for the missions
 * and leaves a step in onNewMissionReceived; OnMissions picks activeMission and runs that step,
 * which fills bannerQueue. OnUpdate shows the next banner once the one before has left its
 * OutState and no ceremony is running. activeMission must be set before objectives are counted or
 * a mission's key is built, since that code reads it unchecked.
 */
#include "screens/hud/badges/mission_banner.h"

#include "core/loading/loading_messages.h"
#include "engine/app/application.h"
#include "engine/files/preferences.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "messages/ceremonies.h"
#include "messages/missions.h"
#include "messages/navigation.h"
#include "screens/missions/mission_givers.h"
#include "services/audio/audio_service.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/missions/mission_modules.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void MissionBannerStateBehaviour::Describe(Description& behaviour) {
    StateBehaviour::Describe(behaviour);
    behaviour.Add<&MissionBannerStateBehaviour::stateID>();
}

void MissionHudPopupEventServiceProvider::Describe(Description& provider) {
    using Self = MissionHudPopupEventServiceProvider;
    HighlightablePopupEventServiceProvider::Describe(provider);
    provider.Add<&Self::missionBannerAnimator, &Self::bannerText, &Self::giverFace, &Self::inProgressVisuals,
                 &Self::completeVisuals, &Self::playInTrigger, &Self::playOutTrigger, &Self::newMissionKey,
                 &Self::missionProgressKey, &Self::missionCompleteKey, &Self::newMission,
                 &Self::objectiveCompleted, &Self::missionCompleted, &Self::newMissionAlert,
                 &Self::objectiveCompletedAlert, &Self::missionCompletedAlert>();
}

void MissionHudPopupEventServiceProvider::Init() {
    using Self = MissionHudPopupEventServiceProvider;
    // Leaving InState and leaving OutState both arrive at OnStateExited, which closes a banner or
    // frees the queue for the next.
    for (const auto& behaviour : missionBannerAnimator->Object().GetAll<MissionBannerStateBehaviour>())
        behaviour->stateExitedAction.Add(this, &Self::OnStateExited);

    On(&Self::OnMissions);
    On<NewMissionsActivated>([this] {
        // Must be reset before the fetch, or QueueCurrentBanner would take the new mission for one
        // already looked at and queue nothing.
        missionViewed = false;
        FetchActiveMission(&Self::QueueCurrentBanner);
    });
    // The HUD opens before the missions are loaded.
    On<GameLoadingFinishedNotice>([this] {
        if (!activeMission) FetchActiveMission(&Self::QueueCurrentBanner);
    });
    On<MissionViewSeen>([this] {
        // A satisfied mission keeps its banner even after the view was seen.
        if (IsMissionSatisfied()) return;
        ClearBanners();
        missionViewed = true;
        if (activeMission) RememberMission();
    });
    On<GetCeremonyQueueResponse>(
        [this](const GetCeremonyQueueResponse& response) { ceremonyQueue = response.ceremonyQueue; });
    Send(GetCeremonyQueueRequest{});
}

void MissionHudPopupEventServiceProvider::OnEnabled() {
    // A banner cut short could otherwise leave processingBannerQueue set and hold back those that
    // follow.
    ClearBanners();
    FetchActiveMission(&MissionHudPopupEventServiceProvider::QueueCurrentBanner);
}

void MissionHudPopupEventServiceProvider::OnUpdate() {
    ShowNextBanner();
    if (upcomingAlertSound.empty()) return;
    alertTimer -= Application::Current().GetClock().DeltaTime();
    // The exchange empties the name as it posts it, so a reminder sounds once.
    if (alertTimer <= 0) AudioService::Post(std::exchange(upcomingAlertSound, {}));
}

// One step is kept at a time: a second call before the response replaces the first one's step. A
// response that finds no step waiting just refreshes activeMission.
void MissionHudPopupEventServiceProvider::FetchActiveMission(Step then) {
    onNewMissionReceived = then;
    Send(GetNarrativeMissionsRequest{});
}

void MissionHudPopupEventServiceProvider::OnMissions(const GetMissionsResponse& response) {
    activeMission = nullptr;
    // The order gives the preference: the first mission in progress wins, and one with a pending
    // reward is taken when none is in progress.
    for (const MissionStatus status : {MissionStatus::InProgress, MissionStatus::PendingReward}) {
        if (!activeMission && response.missions && !(*response.missions)[status].empty())
            activeMission = (*response.missions)[status].front();
    }
    if (!activeMission) {
        ClearBanners();
        // While an episode loads, and after its last mission, there is none to be missed.
        if (response.missions && !(*response.missions)[MissionStatus::Unavailable].empty())
            DebugTools::LogRefusal("No active/pending missions found");
        // The waiting step isn't used up here, so a later response that does bring a mission still
        // runs it.
        return;
    }
    if (const Step then = std::exchange(onNewMissionReceived, nullptr)) (this->*then)();
}

void MissionHudPopupEventServiceProvider::OnMissionObjectiveComplete(const GameActionMessage& action) {
    if (!activeMission || !action.Verb().Is(Tags::ObjectiveComplete) ||
        !action.Goal().Match(activeMission->ContentId()).MatchExactly())
        return;
    // Progress makes the mission worth showing again. If the HUD is hidden now, QueueCurrentBanner
    // finds this flag cleared when it returns.
    missionViewed = false;
    if (Object().IsActive()) QueueInProgressBanner();  // otherwise when the HUD is back
}

bool MissionHudPopupEventServiceProvider::IsMissionSatisfied() const {
    return activeMission && activeMission->Require<MissionObjectiveModule>().Satisfied();
}

// Skipped objectives count as done: of four, one satisfied and one skipped give 2.
int MissionHudPopupEventServiceProvider::CompletedObjectives() const {
    const auto isDone = [](const MissionObjective* objective) {
        return objective->IsSatisfied() || objective->IsSkipped();
    };
    return static_cast<int>(
        std::ranges::count_if(activeMission->Require<MissionObjectiveModule>().Objectives(), isDone));
}

// A complete mission gets its banner even if it was viewed; otherwise a viewed mission gets none.
// With some objectives done, progress is queued and then the next goal. With none done, an unknown
// mission gets the "new mission" banner alone, and a known one just its goal.
void MissionHudPopupEventServiceProvider::QueueCurrentBanner() {
    if (IsMissionSatisfied()) return QueueCompletedBanner();
    ClearBanners();
    if (missionViewed) return;
    if (CompletedObjectives() > 0)
        QueueInProgressBanner();
    else if (!IsMissionKnown())
        return QueueNewMissionBanner();
    QueueGoalBanner();
}

// Each visit to a city has a HUD of its own, and a mission is new only once.
std::string MissionHudPopupEventServiceProvider::KeyOfKnownMission() const {
    return Format("KnownMission_{0}", UniqueId::Filter(Tags::CityName, activeMission->ContentId()));
}

void MissionHudPopupEventServiceProvider::RememberMission() const {
    Preferences& preferences = Application::Current().Get<Preferences>();
    // The key holds a single id, so the mission remembered now replaces the one stored there
    // before.
    preferences.SetText(KeyOfKnownMission(), activeMission->ContentId().RawValue());
    preferences.Save();
}

bool MissionHudPopupEventServiceProvider::IsMissionKnown() const {
    return Application::Current().Get<Preferences>().GetText(KeyOfKnownMission()) ==
           activeMission->ContentId().RawValue();
}

void MissionHudPopupEventServiceProvider::QueueNewMissionBanner() {
    Queue({.localizedMessage = LocalizationService::GetDynamicValue(newMissionKey)}, newMission,
          newMissionAlert);
}

void MissionHudPopupEventServiceProvider::QueueGoalBanner() {
    // Takes the first objective that is still open and queues nothing if there is none. It goes
    // past Queue, so it makes no sound and leaves the reminder of a progress banner before it
    // running.
    for (const MissionObjective* objective : activeMission->Require<MissionObjectiveModule>().Objectives()) {
        if (objective->IsSatisfied() || objective->IsSkipped()) continue;
        bannerQueue.push_back(
            {.localizedMessage = LocalizationService::GetDynamicValue(objective->description)});
        return;
    }
}

void MissionHudPopupEventServiceProvider::QueueInProgressBanner() {
    const int completed = CompletedObjectives();
    const auto total = std::ssize(activeMission->Require<MissionObjectiveModule>().Objectives());
    // With 3 of 3 done there is no progress left to tell, so the completion banner takes its
    // place.
    if (completed == total) return QueueCompletedBanner();
    if (!closesByItself) ClearBanners();  // or it would wait behind "new mission" for ever
    const std::string text = LocalizationService::GetDynamicValue(
        missionProgressKey, {std::to_string(completed), std::to_string(total)});
    Queue({.localizedMessage = text, .autoClose = true}, objectiveCompleted, objectiveCompletedAlert);
}

void MissionHudPopupEventServiceProvider::QueueCompletedBanner() {
    // Completion outranks whatever is shown or waiting, so all of that goes first.
    ClearBanners();
    Queue({.isComplete = true, .localizedMessage = LocalizationService::GetDynamicValue(missionCompleteKey)},
          missionCompleted, missionCompletedAlert);
}

// The sound plays when the banner is queued, even if a ceremony delays its appearance. There is
// one reminder slot: a banner queued at 0 s and another at 2 s leave just the second one's
// reminder, about 5.5 s after the start.
void MissionHudPopupEventServiceProvider::Queue(BannerState banner, const std::string& sound,
                                                const std::string& alert) {
    bannerQueue.push_back(std::move(banner));
    AudioService::Post(sound);
    upcomingAlertSound = alert;
    alertTimer = ALERT_TIME;
}

void MissionHudPopupEventServiceProvider::ShowNextBanner() {
    // ceremonyQueue is null until its response has come, and banners wait for that too.
    if (processingBannerQueue || bannerQueue.empty() || !ceremonyQueue || ceremonyQueue->IsOccupied()) return;
    const BannerState banner = std::move(bannerQueue.front());
    bannerQueue.pop_front();
    bannerText->SetText(banner.localizedMessage);
    // activeMission is set here: OnMissions empties the queue whenever it finds no mission.
    giverFace->SetSprite(FindSprite("Faces/" + MissionGivers::DollOf(*activeMission)));
    for (const auto& visual : completeVisuals) visual->SetActive(banner.isComplete);
    for (const auto& visual : inProgressVisuals) visual->SetActive(!banner.isComplete);
    closesByItself = banner.autoClose;
    // Stays set until OutState is left or ClearBanners is called, so a banner that doesn't close
    // by itself holds the queue.
    processingBannerQueue = true;
    missionBannerAnimator->SetTrigger(playInTrigger);
}

// Drops the banner on the screen, those waiting and the pending reminder. The flags are lowered by
// hand, since a banner broken off here can't be relied on to leave OutState, and ShowNextBanner
// would wait for that.
void MissionHudPopupEventServiceProvider::ClearBanners() {
    missionBannerAnimator->Rebind();
    missionBannerAnimator->Evaluate(0);
    bannerQueue.clear();
    upcomingAlertSound.clear();
    processingBannerQueue = closesByItself = false;
}

// Leaving InState starts the way out just for banners that close by themselves; the others stay
// until ClearBanners.
void MissionHudPopupEventServiceProvider::OnStateExited(MissionBannerState state) {
    if (state == MissionBannerState::InState && closesByItself)
        missionBannerAnimator->SetTrigger(playOutTrigger);
    if (state == MissionBannerState::OutState) processingBannerQueue = false;
}

}  // namespace Velmora
