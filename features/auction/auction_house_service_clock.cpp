// What stops the auction clock: screens, tutorials, and the application's absence.

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/time/time_service.h"
#include "features/auction/auction_house_service.h"
#include "messages/player.h"
#include "messages/tutorials.h"

namespace Velmora {
namespace {

// The time service says nothing when the server doesn't answer.
constexpr double SecondsToWaitForTime = 3;

}  // namespace

void AuctionHouseService::SetupClockCallbacks() {
    using enum TimeTrackerStatus;
    On<AuctionTimeManagerRequest>(
        [this](const auto& request) { Reply(request, {.timeTracker = timeTracker}); });
    On<EnableAuctionTimeManagerPause>([this] { timeTracker->Set(Enabled, true); });
    On<DisableAuctionTimeManagerPause>([this] { timeTracker->Set(Enabled, false); });
    On<PauseAuctionTime>([this] { timeTracker->Set(ManualPauseActive, true); });
    On<ResumeAuctionTime>([this] { timeTracker->Set(ManualPauseActive, false); });
    On<EnableAuctionTimeAutoPause>([this](const EnableAuctionTimeAutoPause& enable) {
        timeTracker->Set(AutoPauseEnabled, true);
        // An empty cue or tutorial leaves the earlier one in place; disabling auto-pause is what
        // clears them.
        if (!enable.autoCue.empty()) autoPauseCue = enable.autoCue;
        if (!enable.tutorialId.IsEmpty()) autoPauseTutorial = enable.tutorialId;
    });
    On<DisableAuctionTimeAutoPause>([this] {
        timeTracker->Set(AutoPauseEnabled, false);
        autoPauseCue.clear();
        autoPauseTutorial = {};
        TryAutoPausing();
    });
    On(&AuctionHouseService::OnCountdownCue);
    On<ReferenceTimeChanged>([this] {
        isWaitingForTimeChange = false;
        ResumeFromBackground();
    });
}

// --- in the background ---

void AuctionHouseService::ApplicationStateChanged() {
    const Application& application = Application::Current();
    if (application.IsPaused()) {
        // A pause starts the wait for fresh time. A mere loss of focus doesn't, so InBackground
        // then falls as soon as focus returns.
        isWaitingForTimeChange = true;
        secondsWaitedForTime = 0;
    }
    // Set first and taken back below if the application is in front and no wait is running, so one
    // path serves both leaving and returning.
    timeTracker->Set(TimeTrackerStatus::InBackground, true);
    ResumeFromBackground();
}

void AuctionHouseService::OnUpdate() {
    if (isLobbyOpen && auctionExpirationTimestamps.at(cityId.RawValue()) < Now()) {
        TellLots();
        if (!timeTracker->IsEnabled()) PrepareLobby();  // its screen does so itself
    }
    if (!isWaitingForTimeChange) return;
    secondsWaitedForTime += Application::Current().GetClock().DeltaTime();
    // With frames of 1 second the wait goes on at 1 and 2 and ends at 3. Until then the call below
    // changes nothing.
    isWaitingForTimeChange = secondsWaitedForTime < SecondsToWaitForTime;
    ResumeFromBackground();
}

void AuctionHouseService::ResumeFromBackground() {
    const Application& application = Application::Current();
    if (application.HasFocus() && !application.IsPaused() && !isWaitingForTimeChange)
        timeTracker->Set(TimeTrackerStatus::InBackground, false);
}

// --- while a rival leads ---

void AuctionHouseService::OnCountdownCue(const AuctionHouseCountdownCue& cue) {
    if (autoPauseCue.empty()) return;
    // The cue counts only if a rival leads at that moment; one that passes while the player leads
    // isn't remembered.
    if (cue.name == autoPauseCue && !IsPlayerLeading())
        timeTracker->Set(TimeTrackerStatus::AutoPauseCueOn, true);
    TryAutoPausing();
}

// Auctions that are over don't count: the player could never take the lead there.
bool AuctionHouseService::IsPlayerLeading() {
    for (const auto& [id, auction] : auctions) {
        // The map may still hold rooms of an earlier lobby, and the session check keeps those out.
        if (!FindSession(id) || FindCompleted(id)) continue;
        for (const auto& [content, actions] : auction.actions) {
            // One content led by a rival is enough: leading in one and trailing in another gives
            // false. Content without actions is skipped, so a lobby with no bids counts as led.
            if (!actions.empty() && actions.back().playerId != player->PlayerId()) return false;
        }
    }
    return true;
}

void AuctionHouseService::TryAutoPausing() {
    using enum TimeTrackerStatus;
    if (!timeTracker->IsAutoPauseEnabled()) return timeTracker->Set(AutoPauseActive | AutoPauseCueOn, false);
    const bool isLeading = IsPlayerLeading();
    // A configured cue has to pass before a rival's lead pauses the clock. With none set the lead
    // alone is enough, and while the player leads nothing pauses here.
    const bool pauses = !isLeading && (autoPauseCue.empty() || timeTracker->IsAutoPauseCueOn());
    // Regaining the lead ends the pause and uses up the cue, so the next rival's lead has to wait
    // for the cue again.
    if (isLeading && timeTracker->IsAutoPauseActive()) timeTracker->Set(AutoPauseCueOn, false);
    // Compared with the old flag before it is overwritten below, so listeners hear of a change
    // once and not on each call.
    if (pauses != timeTracker->IsAutoPauseActive()) SendStateChangeMessages(pauses);
    timeTracker->Set(AutoPauseActive, pauses);
}

void AuctionHouseService::SendStateChangeMessages(bool isPausing) {
    const bool hasTutorial = !autoPauseTutorial.IsEmpty();
    if (isPausing) {
        GameActionMessage::Broadcast<Tags::AuctionHousePaused>(Communicator(), {ConstsFilter::AuctionHouse});
        if (hasTutorial) Send(StartTutorialByIdMessage{.tutorialUniqueId = autoPauseTutorial});
    } else {
        GameActionMessage::Broadcast<Tags::AuctionHouseResumed>(Communicator(), {ConstsFilter::AuctionHouse});
        if (hasTutorial) Send(CancelCurrentTutorialMessage{.tutorialUniqueId = autoPauseTutorial});
    }
}

}  // namespace Velmora
