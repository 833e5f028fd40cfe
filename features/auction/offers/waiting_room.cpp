/*
 * Switches a panel between a countdown to the next auction and a button that searches for it, and
 * controls the slots and banners that display auction cards. Setup must store the search callback
 * before the button can be used. Enter sets the target time and refreshes once; after that the
 * countdown moves only when UpdateTimer is called.
 */
#include "features/auction/offers/waiting_room.h"

#include "core/time/time_service.h"
#include "engine/ui/control.h"
#include "features/auction/screen/lobby_state.h"
#include "messages/locations.h"
#include "screens/cards/menu_card.h"

namespace Velmora {

void WaitingRoom::Describe(Description& room) {
    using Self = WaitingRoom;
    room.Add<&Self::waitingRoomPanel, &Self::waitingRoomTimerGroup, &Self::searchRoomTimerGroup,
             &Self::searchAuctionButton, &Self::waitingRoomTimerLabel>();
}

void WaitingRoom::Setup(std::function<void()> search) {
    sendSearch = std::move(search);
    waitingRoomTimerGroup->SetVisible(false);
    searchRoomTimerGroup->SetVisible(false);
    searchAuctionButton->clicked.Add(this, &WaitingRoom::SearchRoomTriggered);
}

void WaitingRoom::Enter(std::int64_t nextAuction) {
    nextAuctionAvailableTimestamp = nextAuction;
    waitingRoomPanel->SetVisible(true);
    UpdateTimer();
}

bool WaitingRoom::UpdateTimer() {
    const std::int64_t left = nextAuctionAvailableTimestamp - TimeService::UtcNowEpochSeconds();
    // Zero seconds left still counts as waiting: with a target of 1000, a clock of 1000 shows the
    // countdown, and 1001 shows the search button.
    waitingRoomTimerGroup->SetVisible(left >= 0);
    searchRoomTimerGroup->SetVisible(left < 0);
    if (left < 0) return false;
    TimeFormatter::SetTimerToText(*waitingRoomTimerLabel, TimeSpan::FromSeconds(static_cast<double>(left)),
                                  AuctionTimeKeys);
    return true;
}

void WaitingRoom::SearchRoomTriggered() {
    // Hidden before the callback runs, so that a callback that enters the waiting room again
    // leaves the panel visible.
    waitingRoomPanel->SetVisible(false);
    sendSearch();
}

void AuctionSlot::Describe(Description& slot) {
    slot.Add<&AuctionSlot::card>();
}

void AuctionSlot::OnStart() {
    // The card's own button is off, so clicking the card triggers nothing through it.
    card->CardButton().SetEnabled(false);
}

bool AuctionSlot::TrySendUnregisterUniqueIdLocationMessage() {
    // A slot without an id sends nothing, and the result tells the caller which case it was.
    // OnDestroyed comes through here too.
    if (HasAuctionSlotUniqueId()) UnregisterUniqueIdLocationMessage::Send(auctionSlotUniqueId, &Object());
    return HasAuctionSlotUniqueId();
}

void AuctionSlotBanner::Describe(Description& banner) {
    using Self = AuctionSlotBanner;
    banner.Add<&Self::bannerPanel, &Self::boughtLabel, &Self::wonLabel, &Self::boughtIcon, &Self::wonIcon>();
}

void AuctionSlotBanner::SetVisible(bool isVisible) {
    bannerPanel->SetVisible(isVisible);
}

// Label and icon change together, but independently of the won pair: showing one pair doesn't hide
// the other.
void AuctionSlotBanner::SetBoughtVisibility(bool isVisible) {
    boughtLabel->SetEnabled(isVisible);
    boughtIcon->SetEnabled(isVisible);
}

void AuctionSlotBanner::SetWonVisibility(bool isVisible) {
    wonLabel->SetEnabled(isVisible);
    wonIcon->SetEnabled(isVisible);
}

}  // namespace Velmora
