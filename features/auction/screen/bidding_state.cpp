/*
 * Runs the live part of an auction: it shows prices and the auctioneer's speech, takes the
 * player's bids and buyouts, and follows what the handler reports. A bid leaves through AttemptBid
 * and stays pending until UpdateParticipantBid or OnActionRefused answers it; a buyout takes the
 * same road after a confirmation popup. Countdown ticks walk through the sorted cues by the index
 * cuesFired, and a new bid sends that index back to the start. The two action buttons are not
 * switched by these events: OnUpdate works out their state anew from the shared flags, the timer
 * and the player's money.
 */
#include "features/auction/screen/bidding_state.h"

#include "core/messaging/message_service.h"
#include "core/util/random_choice.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/control.h"
#include "messages/player.h"
#include "messages/tutorials.h"
#include "screens/cards/button_formatter.h"
#include "services/localization/text_turns.h"
#include "simulation/entities/game_entity.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

using Self = AuctionHouseBiddingStateComponent;

template <class T>
void Send(T message) {
    Bus().Send(std::move(message));
}

// A free function that needs no component, so popup callbacks can still restart the clock when the
// view is gone.
void ResumeClock() {
    Send(ResumeAuctionTime{});
}

}  // namespace

void FendrakeCountdownCue::Describe(Description& cue) {
    using Self = FendrakeCountdownCue;
    cue.Add<&Self::timeLeft, &Self::cueName, &Self::locString>();
}

void Self::AudioIntegration::Describe(Description& audio) {
    using Self = AudioIntegration;
    audio.Add<&Self::buyoutOpen, &Self::buyoutConfirm, &Self::attemptBid, &Self::leaveOpen,
              &Self::leaveConfirm, &Self::handBid, &Self::goingOnceStart, &Self::goingOnceCanceled>();
}

void Self::Describe(Description& bidding) {
    bidding.Add<&Self::txtBuyoutAmount, &Self::txtBidAmount, &Self::biddingHandController,
                &Self::highBidComponent, &Self::marketPriceComponent, &Self::followUpPrice, &Self::bidButton,
                &Self::buyoutButton, &Self::closeButton, &Self::countdownCues, &Self::randomBidStrings,
                &Self::locStringNewBid, &Self::locStringLeaveConfirmationTitle,
                &Self::locStringLeaveConfirmationDesc, &Self::locStringBuyoutConfirmationTitle,
                &Self::locStringBuyoutConfirmationDesc, &Self::locStringBuyoutConfirmationBoth,
                &Self::locStringBuyoutConfirmationShort, &Self::locStringInsufficientSoftCurrency,
                &Self::locStringInsufficientHardCurrency, &Self::tweenHighBidComponentOffsetX,
                &Self::highBidTweenSpeed, &Self::speechBubbleShowTime, &Self::audioEvents>();
}

void Self::RegisterDelegates() {
    // OnAuctionCountdownTick looks at one cue at a time and waits for it, so the cues must run
    // from the most time left to the least: 5, 10, 3 becomes 10, 5, 3. Unsorted, a 5 in front
    // would hold the 10 back until 5 seconds were left.
    std::ranges::stable_sort(countdownCues, std::greater(), &FendrakeCountdownCue::timeLeft);
    handler->updateBidAmount.Add(this, &Self::UpdateBidPrice);
    handler->updateHighBid.Add(this, &Self::UpdateHighBid);
    handler->updateParticipantBid.Add(this, &Self::UpdateParticipantBid);
    handler->onAuctionCountdownTick.Add(this, &Self::OnAuctionCountdownTick);
    handler->onActionRefused.Add(this, &Self::OnActionRefused);
    // Grey buttons take taps too, to tell what is lacking.
    bidButton->AttachListener(WhileShown(&Self::AttemptBid), WhileShown(&Self::AttemptBid));
    buyoutButton->AttachListener(WhileShown(&Self::AttemptBuyout), WhileShown(&Self::AttemptBuyout));
    closeButton->clicked.Add(this, WhileShown(&Self::TryCloseView));
}

// Popups and late taps may come when the auction is over, or the view is leaving or gone.
std::function<void()> Self::WhileShown(void (Self::*action)()) {
    // The callback holds a Ref and tests it before use, so it may outlive the component. When a
    // test fails, the action is dropped silently.
    return [state = Ref(this), action] {
        if (state && state->IsActiveAndEnabled() && state->handler->ActiveAuctionEntity())
            ((*state).*action)();
    };
}

void Self::ShowComponent() {
    // The component can be shown for one auction after another, so whatever the last one left in
    // the flags and counters is reset before the new lot is read.
    hasFirstBidComeIn = pendingPlayerBid = didPlayerBuyout = false;
    acceptedBid = cuesFired = 0;
    topHudPanel->SetVisible(true);
    // The hidden plate is also the sign that no bid has been shown yet: UpdateHighBid slides it in
    // only when it finds it inactive.
    highBidComponent->Object().SetActive(false);
    characterController->ShowCharacter();
    closeButton->Object().SetActive(true);

    const Auction& auction = handler->ActiveAuction();
    const UniqueId& lot = handler->ActiveAuctionEntity()->ContentId();
    buyoutAmount = auction.buyoutCosts.at(lot);
    txtBuyoutAmount->SetNumber(static_cast<std::int64_t>(buyoutAmount));
    ShowBidPrice(auction.minBidCosts.at(lot));
    // Needs the bidAmount that ShowBidPrice has just set.
    BidPress().Open(bidAmount);
    marketPriceComponent->SetMarketPrice(auction.minContentCosts.at(lot));
    // Works out the follow-up price once for this lot; OnUpdate and AttemptBuyout then use the
    // stored value.
    followUpPrice->Show(*handler->ActiveAuctionEntity(), buffController.get());
    biddingHandController->InitializeBiddingHands(*player, auction.participants);
}

// A question left open would outlast the room it asks about, and the countdown sound would play
// on.
void Self::Clean() {
    if (popup) popup->ClosePopup();
    StopCountdownSound();
}

void Self::OnUpdate() {
    if (!handler) return;
    // Checked on each update, because the timer, the highest bidder and the player's coins can
    // change without a call to this class.
    CanBid() ? bidButton->Activate() : bidButton->Deactivate();
    const bool isLeading = acceptedBid > 0;  // what counts then isn't the next bid
    // With an accepted bid of 500, a next price of 600 and a follow-up price of 200, the leading
    // player sees 700; a player who isn't leading sees 800.
    followUpPrice->ShowTotal(isLeading ? acceptedBid : bidAmount, Coins());
    const bool canBuyOut = !didPlayerBuyout && resourceHudWidget->HasEnoughHardCurrency(buyoutAmount);
    canBuyOut ? buyoutButton->Activate() : buyoutButton->Deactivate();
}

// --- what happens in the room ---

void Self::UpdateBidPrice(std::uint64_t price) {
    ShowBidPrice(price);
    BidPress().Raise(price);
}

// Kept apart from UpdateBidPrice because ShowComponent sets a first price, which opens the bid
// press instead of raising it.
void Self::ShowBidPrice(std::uint64_t price) {
    bidAmount = price;
    txtBidAmount->SetNumber(static_cast<std::int64_t>(price));
}

void Self::UpdateHighBid(const std::string& participantId, std::uint64_t amount) {
    biddingHandController->UpdateHighestBidder(participantId);
    SceneObject& plate = highBidComponent->Object();
    // Only the first high bid slides in from the side; later ones change the plate where it
    // stands.
    if (!plate.IsActiveSelf()) {
        plate.GetTransform().SetLocalPosition({tweenHighBidComponentOffsetX, 0, 0});
        plate.SetActive(true);
        MoveLocallyTo(plate, Axis::X, 0, highBidTweenSpeed).SetEase(Ease::OutCubic);
    }
    const bool isPlayers = participantId == player->PlayerId();
    highBidComponent->SetHighBid(UniqueId(handler->FindParticipant(participantId).picture), amount,
                                 isPlayers);
    if (!isPlayers) {
        acceptedBid = 0;  // an outbid player gets the coins back at once
        // While a bid of the player's awaits its answer, the widget shows the sum AttemptBid put
        // there, and a rival's bid must not wipe it.
        if (!pendingPlayerBid) resourceHudWidget->UpdateTotalBid(0);
        return;
    }
    // It may also be a bid from before the game was restarted.
    hasFirstBidComeIn = true;
    // Kept as the sum to fall back on: OnActionRefused puts it back into the widget if a later
    // action fails.
    acceptedBid = amount;
    resourceHudWidget->UpdateTotalBid(amount);
}

void Self::UpdateParticipantBid(const std::string& participantId, std::uint64_t amount) {
    biddingHandController->UpdateBid(participantId, amount);
    characterController->PlayBid();
    Shuffle(randomBidStrings);
    // The flag is read here before it is set below, so the opening bid gets its own line and later
    // ones get one of the random strings.
    Say(hasFirstBidComeIn ? TextTurns::Next(randomBidStrings) : locStringNewBid, {std::to_string(amount)});
    AudioService::Post(audioEvents.handBid);
    hasFirstBidComeIn = true;
    pendingPlayerBid = false;
    // The cancel sound answers a countdown that was under way, so it is posted only if there was
    // one to stop.
    if (StopCountdownSound()) AudioService::Post(audioEvents.goingOnceCanceled);
    // The countdown starts over with each bid, so the cues must be able to fire again from the
    // first.
    cuesFired = 0;
    // Undoes what the last cue did in OnAuctionCountdownTick.
    resourceHudWidget->EnableGetMoreCurrencyButtons();
}

// Takes back what AttemptBid or OnBuyoutConfirmed did ahead of the answer. If the player had no
// accepted bid and tried 600, the widget goes from 600 back to 0; after a refused buyout the close
// button returns.
void Self::OnActionRefused() {
    pendingPlayerBid = didPlayerBuyout = false;
    resourceHudWidget->UpdateTotalBid(acceptedBid);
    closeButton->Object().SetActive(true);
}

// --- the auctioneer ---

bool Self::IsCountdownPaused() const {
    return !hasFirstBidComeIn || pendingPlayerBid || didPlayerBuyout || timeTracker->IsPaused();
}

void Self::OnAuctionCountdownTick(float timeLeft) {
    // The size test also covers an empty list, where 0 equals 0, so the index below stays in
    // range.
    if (IsCountdownPaused() || cuesFired == countdownCues.size()) return;
    const FendrakeCountdownCue& cue = countdownCues[cuesFired];
    // A cue is due once the time left has come down to its own. With cues at 10 and 5, a tick at
    // 10.4 does nothing, one at 9.9 fires the first, and the next waits for 5 or less. One tick
    // fires at most one cue, so after a jump in time the missed ones follow on later ticks.
    if (cue.timeLeft < timeLeft) return;
    // The sound starts with the first cue alone; its reference is kept so that a new bid or Clean
    // can stop it.
    if (cuesFired == 0) goingOnceEvent = AudioService::Post(audioEvents.goingOnceStart);
    // At a cue a lesson may hold the hammer for the player's answer, which takes coins.
    if (!cue.cueName.empty() && CanBid()) Send(AuctionHouseCountdownCue{.name = cue.cueName});
    Say(cue.locString);
    // The last cue closes the ways to get more currency; the next bid opens them again.
    if (++cuesFired == countdownCues.size()) resourceHudWidget->DisableGetMoreCurrencyButtons();
}

bool Self::StopCountdownSound() {
    if (!goingOnceEvent.IsValid()) return false;
    // The exchange empties the reference as it stops the sound, so a second call returns false and
    // no cancel sound is posted twice.
    AudioService::Stop(std::exchange(goingOnceEvent, {}));
    return true;
}

void Self::OnMessage(const BroadcastMessage& message) {
    // A held line stays until it is released, or until another call of Say replaces it and sets
    // the hold anew.
    if (const auto* line = message.As<OverrideSpeechBubble>()) Say(line->localizationKey, {}, true);
    if (message.As<ReleaseSpeechBubble>()) keepSpeechBubbleOnScreen = false;
}

void Self::Say(const std::string& key, LocalizedText::FormatItems items, bool isHeld) {
    // The routine of the previous line must end first, or it would hide the new line after the old
    // one's remaining time.
    speechBubbleRoutine.Stop();
    // Set before the routine starts, since HideBubbleLater chooses its way of waiting by this
    // flag.
    keepSpeechBubbleOnScreen = isHeld;
    speechBubble->Show();
    speechBubble->SetSpeechText(key, std::move(items));
    speechBubbleRoutine = StartRoutine(*this, HideBubbleLater());
}

// The choice is made once, at the start. A held bubble goes as soon as the flag drops, with no
// extra seconds.
Routine Self::HideBubbleLater() {
    if (keepSpeechBubbleOnScreen)
        co_await Until([this] { return !keepSpeechBubbleOnScreen; });
    else
        co_await Seconds(speechBubbleShowTime);
    speechBubble->Hide();
}

// --- what the player does ---

bool Self::IsBiddingOpen() const {
    return !handler->ActiveAuction().IsTimerOut(handler->GetCurrentTimestamp()) &&
           handler->HighestBidderId() != player->PlayerId() && !pendingPlayerBid && !didPlayerBuyout;
}

bool Self::CanBid() const {
    return IsBiddingOpen() && resourceHudWidget->HasEnoughSoftCurrency(bidAmount);
}

// Looked up on the button's own object and used without a null check, so the bid button must carry
// this component.
AuctionHouseBidPress& Self::BidPress() const {
    return *bidButton->Object().Get<AuctionHouseBidPress>();
}

void Self::AttemptBid() {
    if (BidPress().RefusesTap() || !IsBiddingOpen()) return;
    if (!CanBid())
        return ShowShopPurchasePopup({CurrencyType::SoftCurrency, bidAmount},
                                     locStringInsufficientSoftCurrency);
    handler->SendAuctionAction(AuctionActionTypes::Bid, {CurrencyType::SoftCurrency, bidAmount});
    // Shown at once, ahead of the answer; OnActionRefused puts the former sum back.
    resourceHudWidget->UpdateTotalBid(bidAmount);
    // Blocks a second bid and pauses the countdown until the answer comes.
    pendingPlayerBid = true;
    AudioService::Post(audioEvents.attemptBid);
}

void Self::AttemptBuyout() {
    if (didPlayerBuyout) return;
    if (!resourceHudWidget->HasEnoughHardCurrency(buyoutAmount))
        return ShowShopPurchasePopup({CurrencyType::HardCurrency, buyoutAmount},
                                     locStringInsufficientHardCurrency);
    // The question depends on the coins needed after the win. With a follow-up price of 300, a
    // player with 300 coins gets the question for both prices and one with 299 gets the short one;
    // at 0 only the buyout is asked about. The short one warns but doesn't forbid.
    const std::uint64_t coins = followUpPrice->Price();
    const std::string& question = coins == 0         ? locStringBuyoutConfirmationDesc
                                  : coins <= Coins() ? locStringBuyoutConfirmationBoth
                                                     : locStringBuyoutConfirmationShort;
    Send(ConfirmationPopupRequest{.owner = this,
                                  .titleKey = locStringBuyoutConfirmationTitle,
                                  .descriptionKey = question,
                                  .descriptionLocArgs = {std::to_string(buyoutAmount), std::to_string(coins)},
                                  .onAcceptCallback = WhileShown(&Self::OnBuyoutConfirmed),
                                  .onDeclineCallback = ResumeClock,
                                  .applyNumberFormatting = true});
    AudioService::Post(audioEvents.buyoutOpen);
    Send(PauseAuctionTime{});
}

void Self::OnBuyoutConfirmed() {
    ResumeClock();
    AudioService::Post(audioEvents.buyoutConfirm);
    // Set before the action goes out, so that a refusal can clear it whenever it comes.
    didPlayerBuyout = true;
    characterController->PlayBuyout();
    handler->SendAuctionAction(AuctionActionTypes::Buyout, {CurrencyType::HardCurrency, buyoutAmount});
    // Leaving is blocked while the buyout is under way; OnActionRefused brings the button back.
    closeButton->Object().SetActive(false);
    resourceHudWidget->DisableGetMoreCurrencyButtons();
    Send(CancelCurrentTutorialMessage{});
    Send(CloseMinorConfirmationPopupRequest{});
    Send(CloseGetMoreCurrencyRewardPopupRequest{});
}

// Whoever goes shopping may play this auction anew.
void Self::ShowShopPurchasePopup(const Currency& price, const std::string& toastKey) {
    // The auction is copied into the callback, because the handler's active one may have changed
    // by the time the player answers. The reset is sent even if this component is gone; only
    // closing the view needs it.
    TellOfLack(price, toastKey, [state = Ref(this), auction = handler->ActiveAuction()](bool goesShopping) {
        ResumeClock();
        if (!goesShopping) return;
        Send(ResetAuctionSession{.auction = auction});
        if (state) state->closeView();
    });
    // Without a store there is no offer to wait for, so the clock runs on.
    if (IsStoreUnlocked()) StartRoutine(*this, PauseWhileStoreIsOffered());
}

// An offer that is dropped, or replaced by a toast, never calls back.
Routine Self::PauseWhileStoreIsOffered() {
    constexpr double SecondsToOpen = 0.3;
    Send(PauseAuctionTime{});
    // The popup needs a moment to be added. Without this wait the check below could pass at once,
    // and the clock would run behind the offer.
    co_await RealSeconds(SecondsToOpen);
    co_await Until([] { return !ViewManager::Instance().IsViewAdded(View::NotEnoughCurrencyPopup); });
    // A confirmation popup of this state may have opened meanwhile, and its own callbacks restart
    // the clock.
    if (!popup) ResumeClock();
}

void Self::OnAndroidBackButton() {
    const auto tryClose = WhileShown(&Self::TryCloseView);
    // Back does nothing before the first bid, during a pending bid or after a buyout.
    if (!IsCountdownPaused()) tryClose();
}

// Unlike the buyout question, this one doesn't pause the auction, which may end behind it; the
// guarded callback then does nothing.
void Self::TryCloseView() {
    Send(ConfirmationPopupRequest{.owner = this,
                                  .titleKey = locStringLeaveConfirmationTitle,
                                  .descriptionKey = locStringLeaveConfirmationDesc,
                                  .onAcceptCallback = WhileShown(&Self::OnLeaveConfirmed)});
    AudioService::Post(audioEvents.leaveOpen);
}

// The player's bids lapse with the room, which is never settled.
void Self::OnLeaveConfirmed() {
    // The sound and the closing wait until the handler calls back from leaving.
    handler->Leave([this] {
        AudioService::Post(audioEvents.leaveConfirm);
        closeView();
    });
}

}  // namespace Velmora
