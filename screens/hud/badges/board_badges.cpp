/*
 * Keeps three badges up to date by asking for a state and setting availability when the answer
 * comes. UpdateNotification only sends the request; the handlers set up in Init do the rest. The
 * first badge gets a point in time instead of a yes or no, so it also compares that with the clock
 * at regular updates until it is reached.
 */
#include "screens/hud/badges/board_badges.h"

#include "core/loading/loading_messages.h"
#include "core/time/time_service.h"
#include "messages/board_status.h"
#include "messages/navigation.h"

namespace Velmora {

void ChanceDrummetPopupEventServiceProvider::Init() {
    On<GameLoadingFinishedNotice>(&ChanceDrummetPopupEventServiceProvider::UpdateNotification);
    OnAny<DrawAvailabilityResponse, ChanceDrummetDrawTimeUpdatedBroadcast>(
        [this](const auto& message) { WaitFor(message.nextDrawTimestamp); });
}

void ChanceDrummetPopupEventServiceProvider::UpdateNotification() {
    Send(DrawAvailabilityRequest{});
}

// Evaluates at once, so that a new time shows without waiting for an update, and so that updates
// start if it lies ahead.
void ChanceDrummetPopupEventServiceProvider::WaitFor(std::int64_t nextDrawTimestamp) {
    chanceDrummetAvailabilityTimestamp = nextDrawTimestamp;
    OnRegularUpdate();
}

void ChanceDrummetPopupEventServiceProvider::OnRegularUpdate() {
    // The time itself is still too early: with 1000 the badge turns on at 1001.
    SetAvailable(chanceDrummetAvailabilityTimestamp < TimeService::UtcNowEpochSeconds());
    // This has to follow SetAvailable, whose result it reads. Updates run only while there is
    // something to wait for.
    SetRegisteredForUpdate(!IsAvailable());
}

void ChanceDrummetPopupEventServiceProvider::SetRegisteredForUpdate(bool value) {
    // The exchange stores the new value and leaves if it was the old one, so repeated calls send
    // no second message.
    if (std::exchange(isRegisteredForUpdate, value) == value) return;
    if (value)
        Send(RegisterForUpdate{.updatableObject = this,
                               .updateFrequency = UpdateFrequency::EveryThirtiethFrame});
    else
        Send(UnregisterForUpdate{.updatableObject = this});
}

void StillyardPopupEventServiceProvider::Init() {
    On<CloseStillyardView>(&StillyardPopupEventServiceProvider::UpdateNotification);
    On<StillyardGameplayResponse>([this](const StillyardGameplayResponse& response) {
        // A response without a controller counts as nothing to claim.
        SetAvailable(response.stillyardController && response.stillyardController->HasFreeClaimAvailable());
    });
    On<StillyardReset>([this] { SetAvailable(true); });
}

void StillyardPopupEventServiceProvider::UpdateNotification() {
    Send(RequestStillyardGameplay{});
}

void OrvanePopupEventServiceProvider::Init() {
    On<CloseOrvaneView>(&OrvanePopupEventServiceProvider::UpdateNotification);
    On<OrvaneAvailableRewardResponse>(
        [this](const OrvaneAvailableRewardResponse& response) { SetAvailable(response.hasAvailableReward); });
    On<OrvaneReset>([this] { SetAvailable(true); });
}

void OrvanePopupEventServiceProvider::UpdateNotification() {
    Send(OrvaneAvailableRewardRequest{});
}

}  // namespace Velmora
