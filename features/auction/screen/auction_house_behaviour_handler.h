/*
 * Declares the state and events behind the auction screen. The usual order is Initialize,
 * CheckAuctionAvailability, SelectAuction, SendStartAuctionRequest, then actions until
 * onAuctionFinished. Views listen to the events and read details through the getters, which
 * reflect the last answer received. Disabling the component drops all of it except the player and
 * the clock.
 */
#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_set.h"
#include "features/auction/auction_messages.h"
#include "messages/entities.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

// The screen's only link to the service: loads the lobby, polls the chosen auction once a second, and turns what
// it learns into events.
class AuctionHouseBehaviourHandler : public CommunicatorBehaviour {
public:
    static constexpr double UPDATE_INTERVAL_TIME_IN_SECONDS = 1;

    Event<> onAuctionsReceived, onAuctionSelected, onAuctionStarted, onAuctionFinished, onAuctionsExpired;
    Event<> onActionRefused;
    Event<std::uint64_t> updateBidAmount;  // what the player has to bid next
    Event<const std::string&, std::uint64_t> updateHighBid, updateParticipantBid;
    Event<float> onAuctionCountdownTick;  // seconds left
    Event<TimeSpan> onAuctionExpirationCountdownTick;

    void Initialize(std::shared_ptr<const IPlayerProxy> player,
                    std::shared_ptr<const IAuctionHouseTimeTracker> clock);
    void CleanBehaviourHandler();
    void CheckAuctionAvailability();  // leads to onAuctionsReceived
    // Works only for an auction in the loaded lobby, so it has to follow onAuctionsReceived.
    void SelectAuction(GameEntityPtr entity, const std::string& auctionId);
    void SendStartAuctionRequest();
    // Needs a selected auction, whose entity supplies the card to bid on.
    void SendAuctionAction(AuctionActionTypes type, const Currency& amount);
    void Leave(std::function<void()> onLeft);  // when it is won already, onAuctionFinished follows instead

    const std::vector<GameEntityPtr>& AuctionEntities() const { return auctionEntities; }
    const Auction& FindAuction(const GameEntity& entity) const;  // an empty one when none offers it
    const AuctionSessionData* TryGetSavedSessionData(const std::string& auctionId) const;

    const Auction& ActiveAuction() const { return activeAuction; }
    const GameEntityPtr& ActiveAuctionEntity() const { return activeAuctionEntity; }
    // The player with today's picture.
    AuctionParticipant FindParticipant(const std::string& participantId) const;
    // Null until a settlement marked as a win has arrived with an update.
    GameEntityPtr TryGetPlayerMerchandiseWon() const;
    const std::string& HighestBidderId() const { return bidding.highestBidderId; }
    std::uint64_t HighestBid() const { return bidding.highestBid; }
    // Zero until a buyout by the player has been accepted.
    std::uint64_t Buyout() const { return bidding.buyout; }
    int CurrentPlayerNumberOfBidMade() const { return bidding.bidsMade; }
    // Uses the tracker given to Initialize, which must have been called before.
    std::uint64_t GetCurrentTimestamp() const { return timeTracker->GetCurrentTimestamp(); }

    void OnUpdate() override;
    void OnDisabled() override { CleanBehaviourHandler(); }

private:
    // Of the selected auction.
    struct Bidding {
        // Ids of the actions already reported, kept because each update brings the list again.
        OrderedSet<std::string> processedActions;
        std::string highestBidderId;
        // The highest bid starts at zero, so any bid above zero takes the lead.
        std::uint64_t highestBid = 0, buyout = 0;
        int bidsMade = 0;
        // In game time, unlike the auction's timestamps, which come from the time tracker.
        double nextUpdateTime = 0;
        bool isAuctionRunning = false;
        // True from sending the player's action until its answer; updates are neither requested
        // nor applied meanwhile.
        bool isActionOccurring = false;
        bool isCountdownPausedUntilUpdate = false;  // the player's bid has moved the end
    };

    void SetupCommunicatorCallback() override { On(&AuctionHouseBehaviourHandler::OnAuctionUpdated); }
    void OnLobby(const LoadSavedAuctionResponse& response);
    void UpdateAuctionTimer();
    void UpdateExpirationTimer();
    void RequestUpdate();
    void OnAuctionUpdated(const UpdateAuctionResponse& response);
    void ProcessActions();
    void OnActionAnswered(const AuctionAction& action, OperationStatus status);
    void RaiseHighBid(const std::string& participantId, std::uint64_t amount);

    std::shared_ptr<const IPlayerProxy> currentPlayer;
    std::shared_ptr<const IAuctionHouseTimeTracker> timeTracker;
    PendingAnswers answers{*this};

    std::vector<Auction> availableAuctions;
    std::vector<GameEntityPtr> auctionEntities;
    // Keyed by auction id.
    OrderedMap<std::string, std::shared_ptr<const AuctionSessionData>> completedAuctionSessions;
    std::uint64_t auctionExpirationTimestamp = 0;
    bool isExpirationTimerRunning = false;

    // A copy that each update replaces as a whole, so references into it don't outlast the next
    // update.
    Auction activeAuction;
    GameEntityPtr activeAuctionEntity;
    // Kept in one struct, so that a single assignment resets everything about the bidding.
    Bidding bidding;
};

}  // namespace Velmora
