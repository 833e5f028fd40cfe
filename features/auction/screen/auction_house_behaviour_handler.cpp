/*
 * Runs the auction screen's state from lobby to settlement. The lobby loads in steps, then counts
 * down to its expiry until an auction is selected. Once that auction has started, each frame
 * either ticks its countdown or asks the service for an update, and each update is compared with
 * what was already processed, so that listeners hear only of new actions. The player's own action
 * suspends updates until it is answered. Initialize must come first, since the timers and the
 * bidding read the player and the clock.
 */
#include "features/auction/screen/auction_house_behaviour_handler.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "messages/cards.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

double GameTime() {
    return Application::Current().GetClock().Time();
}

}  // namespace

void AuctionHouseBehaviourHandler::Initialize(std::shared_ptr<const IPlayerProxy> player,
                                              std::shared_ptr<const IAuctionHouseTimeTracker> clock) {
    currentPlayer = std::move(player);
    timeTracker = std::move(clock);
}

void AuctionHouseBehaviourHandler::CleanBehaviourHandler() {
    // Goes first, so that no pending answer is left to write into the state being cleared below.
    answers.Clear();
    availableAuctions.clear();
    auctionEntities.clear();
    completedAuctionSessions.clear();
    isExpirationTimerRunning = false;
    activeAuction = {};
    activeAuctionEntity = nullptr;
    // Only this resets the bids and processed actions; selecting another auction doesn't, so clean
    // up between two auctions.
    bidding = {};
}

void AuctionHouseBehaviourHandler::OnUpdate() {
    if (bidding.isAuctionRunning) UpdateAuctionTimer();
    if (isExpirationTimerRunning) UpdateExpirationTimer();
}

// --- the lobby ---

void AuctionHouseBehaviourHandler::CheckAuctionAvailability() {
    answers.Ask(AuctionAvailabilityRequest{}, [this](const AuctionAvailabilityResponse& availability) {
        // Any other status ends the chain here, without an event.
        if (availability.status != AuctionServerStatus::Available) return;
        answers.Ask(LoadSavedAuctionRequest{}, [this](const auto& lobby) { OnLobby(lobby); });
    });
}

void AuctionHouseBehaviourHandler::OnLobby(const LoadSavedAuctionResponse& response) {
    if (response.status == OperationStatus::Failed) return;
    availableAuctions = response.auctions;
    EntityInInventoryRequest cards;
    for (const Auction& auction : availableAuctions) {
        for (const auto& [id, merchandise] : auction.merchandises) cards.uniqueIds.push_back(id);
    }
    // With no merchandise there is nothing to look up, and the request is left out.
    if (!cards.uniqueIds.empty())
        answers.Ask(std::move(cards), [this](const auto& found) { auctionEntities = found.content; });
    answers.Ask(GetAuctionSessionDataRequest{}, [this](const GetAuctionSessionDataResponse& sessions) {
        completedAuctionSessions = sessions.auctionSessionDataDict;
        auctionExpirationTimestamp = sessions.auctionExpirationTimestamp;
    });
    // Waits for both the cards and the session data, so that listeners of onAuctionsReceived can
    // read either at once. The expiry countdown starts here too, because its timestamp comes with
    // the session data.
    answers.WhenAllAnswered([this] {
        isExpirationTimerRunning = true;
        onAuctionsReceived();
    });
}

void AuctionHouseBehaviourHandler::UpdateExpirationTimer() {
    const std::uint64_t now = GetCurrentTimestamp();
    // The check also keeps the unsigned subtraction from wrapping. With an expiry of 1000, a time
    // of 1000 still ticks with zero left, and 1001 expires.
    if (now <= auctionExpirationTimestamp)
        return onAuctionExpirationCountdownTick(
            TimeSpan::FromSeconds(static_cast<double>(auctionExpirationTimestamp - now)));
    // Stopped before the event, so that the expiry is reported once.
    isExpirationTimerRunning = false;
    onAuctionsExpired();
}

const Auction& AuctionHouseBehaviourHandler::FindAuction(const GameEntity& entity) const {
    // Static, so that the reference returned for a miss stays valid. A reference to a found
    // auction lasts only until the lobby is reloaded or cleaned.
    static const Auction none;
    for (const Auction& auction : availableAuctions) {
        if (auction.merchandises.contains(entity.ContentId())) return auction;
    }
    return none;
}

const AuctionSessionData* AuctionHouseBehaviourHandler::TryGetSavedSessionData(
    const std::string& auctionId) const {
    // The pointer is borrowed from the map and mustn't be kept past a reload or a cleanup.
    return completedAuctionSessions.contains(auctionId) ? completedAuctionSessions.at(auctionId).get()
                                                        : nullptr;
}

void AuctionHouseBehaviourHandler::SelectAuction(GameEntityPtr entity, const std::string& auctionId) {
    const auto auction = std::ranges::find(availableAuctions, auctionId, &Auction::id);
    // An unknown id leaves the current selection as it is, and no event follows.
    if (auction == availableAuctions.end()) return;
    // A copy, since each update replaces it while the lobby's list stays as it was loaded.
    activeAuction = *auction;
    activeAuctionEntity = std::move(entity);
    // From here on the lobby's expiry must not interrupt the chosen auction.
    isExpirationTimerRunning = false;
    onAuctionSelected();
}

// --- the running auction ---

void AuctionHouseBehaviourHandler::SendStartAuctionRequest() {
    answers.Ask(AuctionHouseStartAuctionRequest{.auctionId = activeAuction.id}, [this](const auto&) {
        // The end isn't known yet. Unset, it makes UpdateAuctionTimer ask for an update, which
        // brings the real one.
        activeAuction.auctionEndTimestamp = UnsetAuctionTime;
        bidding.isAuctionRunning = true;
        onAuctionStarted();
    });
}

void AuctionHouseBehaviourHandler::UpdateAuctionTimer() {
    const std::uint64_t now = GetCurrentTimestamp(), end = activeAuction.auctionEndTimestamp;
    // Without an end that can be counted down to, there is no tick, only a request that doesn't
    // wait for nextUpdateTime.
    if (bidding.isCountdownPausedUntilUpdate || end == UnsetAuctionTime || !activeAuction.IsStillActive(now))
        return RequestUpdate();
    // With an end of 1060 and a time of 1000, listeners get 60.
    onAuctionCountdownTick(static_cast<float>(end - now));
    if (bidding.nextUpdateTime < GameTime()) RequestUpdate();
}

void AuctionHouseBehaviourHandler::RequestUpdate() {
    if (bidding.isActionOccurring) return;
    // Counted from now: the rivals act only when asked, so a run of requests must not put the next one off.
    bidding.nextUpdateTime = GameTime() + UPDATE_INTERVAL_TIME_IN_SECONDS;
    // Sent without a callback: the response comes in through OnAuctionUpdated.
    Send(UpdateAuctionRequest{.auctionId = activeAuction.id});
}

void AuctionHouseBehaviourHandler::OnAuctionUpdated(const UpdateAuctionResponse& response) {
    // An answer that crosses the player's action may show a rival's bid that the room is about to take back.
    if (!bidding.isAuctionRunning || bidding.isActionOccurring) return;
    // A failed update changes nothing, so a paused countdown stays paused and the next frame asks
    // again.
    if (response.status == OperationStatus::Failed) {
        if (response.result == AuctionOperationResults::NotSpecify)
            DebugTools::LogError("Error appears during the last update of the auction");
        return;
    }
    const auto updated = std::ranges::find(response.auctions, activeAuction.id, &Auction::id);
    if (updated == response.auctions.end()) return;
    activeAuction = *updated;
    bidding.isCountdownPausedUntilUpdate = false;
    // Before the check for the end, so that the last bids are shown before onAuctionFinished.
    ProcessActions();
    // Settled actions are the sign that the auction is over; the clock alone doesn't end it here.
    if (activeAuction.settledActions.empty()) return;
    bidding.isAuctionRunning = false;
    onAuctionFinished();
}

void AuctionHouseBehaviourHandler::ProcessActions() {
    const UniqueId& card = activeAuctionEntity->ContentId();
    for (const AuctionAction& action : activeAuction.actions[card]) {
        // Updates repeat earlier actions; the insert fails for an id already seen, and that action
        // is skipped.
        if (!bidding.processedActions.insert(action.id).second) continue;
        const std::uint64_t amount = action.currency.amount;
        if (action.type == AuctionActionTypes::Bid) RaiseHighBid(action.playerId, amount);
        // The player's own bid was reported when it was answered, so only rivals go on to the next
        // lines.
        if (action.playerId == currentPlayer->PlayerId()) continue;
        // A rival's 500 with an increment of 50 makes 550 the next amount for the player.
        updateBidAmount(amount + activeAuction.bidIncrements.at(card));
        updateParticipantBid(action.playerId, amount);
    }
}

void AuctionHouseBehaviourHandler::RaiseHighBid(const std::string& participantId, std::uint64_t amount) {
    // An equal bid doesn't take the lead: after 500 from one participant, 500 from another changes
    // nothing. This also absorbs the player's own bid when an update repeats it.
    if (amount <= bidding.highestBid) return;
    bidding.highestBidderId = participantId;
    bidding.highestBid = amount;
    updateHighBid(participantId, amount);
}

void AuctionHouseBehaviourHandler::SendAuctionAction(AuctionActionTypes type, const Currency& amount) {
    const AuctionAction action(currentPlayer->PlayerId(), type, amount, GetCurrentTimestamp(),
                               activeAuctionEntity->ContentId());
    // Set before asking, so that an answer that comes at once can still clear it.
    bidding.isActionOccurring = true;
    answers.Ask(SendAuctionActionRequest{.roomId = activeAuction.id, .actionTargeted = action},
                [this, action](const auto& answer) { OnActionAnswered(action, answer.status); });
}

void AuctionHouseBehaviourHandler::OnActionAnswered(const AuctionAction& action, OperationStatus status) {
    bidding.isActionOccurring = false;
    // Set after a refusal as well, since either way the screen needs the room's current state
    // before it counts on.
    bidding.isCountdownPausedUntilUpdate = true;
    const std::uint64_t amount = action.currency.amount;
    if (status == OperationStatus::Failed) {
        onActionRefused();
    } else if (action.type == AuctionActionTypes::Buyout) {
        // A buyout is kept apart: it neither counts as a bid nor touches the highest bid.
        bidding.buyout = amount;
    } else {
        ++bidding.bidsMade;
        updateParticipantBid(action.playerId, amount);
        RaiseHighBid(action.playerId, amount);
    }
}

void AuctionHouseBehaviourHandler::Leave(std::function<void()> onLeft) {
    answers.Ask(Synchronous(LeaveAuction{.auction = activeAuction}),
                [onLeft = std::move(onLeft)](const LeaveAuctionResponse& answer) {
                    if (answer.isLeft) onLeft();
                });
}

AuctionParticipant AuctionHouseBehaviourHandler::FindParticipant(const std::string& participantId) const {
    // The player's name and picture come from the proxy, not from the list in the auction.
    if (participantId == currentPlayer->PlayerId())
        return {participantId, currentPlayer->Name(), currentPlayer->Picture()};
    const auto found = std::ranges::find(activeAuction.participants, participantId, &AuctionParticipant::id);
    // An unknown id gives an empty participant, so callers needn't handle a missing one.
    return found != activeAuction.participants.end() ? *found : AuctionParticipant();
}

// By the settlement, since the highest bid wins nothing unless it was paid.
GameEntityPtr AuctionHouseBehaviourHandler::TryGetPlayerMerchandiseWon() const {
    return std::ranges::any_of(activeAuction.settledActions, &AuctionActionSettlement::IsWin)
               ? activeAuctionEntity
               : nullptr;
}

}  // namespace Velmora
