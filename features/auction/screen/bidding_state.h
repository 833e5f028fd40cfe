/*
 * Declares the state that runs a live auction, together with the timed cues its auctioneer speaks.
 * The base class calls in through the overrides, the handler and the buttons through the private
 * methods, and both sides meet in the flags and amounts at the end of the class. The fields up to
 * audioEvents are filled through Describe; those after it belong to the auction being shown, and
 * ShowComponent sets the amounts, the cue index and the bid flags anew.
 */
#pragma once

#include "engine/routine/routine.h"
#include "features/auction/screen/auction_house_state_component.h"
#include "features/auction/screen/follow_up_price.h"
#include "messages/dialogs.h"
#include "services/audio/audio_service.h"

namespace Velmora {

class ButtonFormatter;

// What the auctioneer says so many seconds before the end.
struct FendrakeCountdownCue {
    // The cue is due when this many seconds or fewer are left.
    float timeLeft = 0;
    std::string cueName;  // for the auto-pause; may be empty
    std::string locString;

    static void Describe(Description& cue);
};

// Being a popup owner lets it name itself as the owner in its confirmation requests.
class AuctionHouseBiddingStateComponent : public AuctionHouseStateComponent, public IConfirmationPopupOwner {
public:
    void ShowComponent() override;
    void OnMessage(const BroadcastMessage& message) override;
    void OnAndroidBackButton() override;

    // True only if a bid at the present price could be sent now: the auction is open to the player
    // and the coins suffice.
    bool CanBid() const;
    // The price of the next bid, not what the player has bid; that is acceptedBid.
    std::uint64_t BidAmount() const { return bidAmount; }

    void OnUpdate() override;
    static void Describe(Description& bidding);

private:
    struct AudioIntegration {
        std::string buyoutOpen, buyoutConfirm, attemptBid, leaveOpen, leaveConfirm, handBid, goingOnceStart,
            goingOnceCanceled;
        static void Describe(Description& audio);
    };

    void RegisterDelegates() override;
    void Clean() override;

    void UpdateBidPrice(std::uint64_t price);
    // Sets the price and its text without touching the bid press.
    void ShowBidPrice(std::uint64_t price);
    void UpdateHighBid(const std::string& participantId, std::uint64_t amount);
    void UpdateParticipantBid(const std::string& participantId, std::uint64_t amount);
    void OnActionRefused();

    void OnAuctionCountdownTick(float timeLeft);
    bool IsCountdownPaused() const;
    // Returns whether a countdown sound was there to stop.
    bool StopCountdownSound();
    // A held line ignores speechBubbleShowTime and waits for its release.
    void Say(const std::string& key, LocalizedText::FormatItems items = {}, bool isHeld = false);
    Routine HideBubbleLater();

    bool IsBiddingOpen() const;
    AuctionHouseBidPress& BidPress() const;
    void AttemptBid();
    void AttemptBuyout();
    void OnBuyoutConfirmed();
    void ShowShopPurchasePopup(const Currency& price, const std::string& toastKey);
    Routine PauseWhileStoreIsOffered();
    void TryCloseView();
    void OnLeaveConfirmed();
    // Wraps an action for buttons and popups, so that it runs only while this state is on screen
    // with an active lot.
    std::function<void()> WhileShown(void (AuctionHouseBiddingStateComponent::*action)());

    Ref<LocalizedText> txtBuyoutAmount, txtBidAmount;
    Ref<AuctionHouseBiddingHandController> biddingHandController;
    Ref<AuctionHouseHighBidComponent> highBidComponent;  // rests at its parent's origin
    Ref<AuctionHouseMarketPriceComponent> marketPriceComponent;
    Ref<AuctionHouseFollowUpPrice> followUpPrice;
    Ref<ButtonFormatter> bidButton, buyoutButton;
    Ref<Button> closeButton;
    // In descending order of timeLeft after RegisterDelegates; cuesFired relies on it.
    std::vector<FendrakeCountdownCue> countdownCues;
    std::vector<std::string> randomBidStrings;
    // Spoken for the first bid of an auction, in place of a random string.
    std::string locStringNewBid = "AUCTIONHOUSE_BIDTEXT_STARTINGBID";
    std::string locStringLeaveConfirmationTitle = "AUCTIONHOUSE_LEAVE_TITLE";
    std::string locStringLeaveConfirmationDesc = "AUCTIONHOUSE_LEAVE_TEXT";
    std::string locStringBuyoutConfirmationTitle = "AUCTIONHOUSE_BUTTON_BUYOUT";
    // Asked when nothing is left to pay after the win; the next two are for a follow-up price the
    // player can or can't afford.
    std::string locStringBuyoutConfirmationDesc = "AUCTIONHOUSE_BUYOUT_CONFIRMATION";
    std::string locStringBuyoutConfirmationBoth = "AUCTIONHOUSE_BUYOUT_CONFIRMATION_BOTH";
    std::string locStringBuyoutConfirmationShort = "AUCTIONHOUSE_BUYOUT_CONFIRMATION_SHORT";
    std::string locStringInsufficientSoftCurrency = "ERROR_POPUP_TITLE_NOMONEY";
    std::string locStringInsufficientHardCurrency = "ERROR_POPUP_TITLE_NODIAMONDS";
    float tweenHighBidComponentOffsetX = 2, highBidTweenSpeed = 0.5f, speechBubbleShowTime = 2;
    AudioIntegration audioEvents;

    std::uint64_t buyoutAmount = 0, bidAmount = 0;
    // It is 0 whenever someone else leads, which is how OnUpdate knows whose sum to show.
    std::uint64_t acceptedBid = 0;  // the player's last
    // Also the index of the next cue; equal to the size of the list once all have fired.
    std::size_t cuesFired = 0;
    // The last two mark an action sent but not yet answered, and both block further bids.
    bool hasFirstBidComeIn = false, pendingPlayerBid = false, didPlayerBuyout = false;
    bool keepSpeechBubbleOnScreen = false;
    // The routine that will hide the present line, kept so that the next line can stop it.
    RoutineHandle speechBubbleRoutine;
    AudioEventReference goingOnceEvent;
};

}  // namespace Velmora
