#pragma once

#include <optional>
#include <vector>

#include "engine/base/ordered_map.h"
#include "features/auction/auction_content.h"

namespace Velmora {

// The values that rooms, service and screen pass between them. Timestamps are seconds of the auction clock.

class IPlayerProxy;

inline constexpr std::uint64_t UnsetAuctionTime = UINT64_MAX;

// The enumerators' names are stored in saves.
enum class AuctionActionTypes { Bid, Buyout };
enum class ActionSettlementType { UnsuccessfulBid, BoughtOut, SuccessfulBid, BidAndBought };

struct AuctionAction {
    AuctionAction() = default;
    AuctionAction(std::string playerId, AuctionActionTypes type, Currency currency, std::uint64_t timestamp,
                  UniqueId contentId);

    static void Sort(std::vector<AuctionAction>& actions);  // oldest first
    std::string ToString() const;

    std::string id;  // shared by its copies, so that the screen shows each action once
    std::string playerId;
    AuctionActionTypes type = AuctionActionTypes::Bid;
    Currency currency;
    std::uint64_t timestamp = 0;
    UniqueId contentId;
};

// How a merchandise ended for one participant.
struct AuctionActionSettlement {
    std::string playerId;
    UniqueId contentId;
    ActionSettlementType type = ActionSettlementType::UnsuccessfulBid;
    Currency currency;
    std::uint64_t timestamp = 0;

    bool IsWin() const {
        return type == ActionSettlementType::BoughtOut || type == ActionSettlementType::SuccessfulBid;
    }
    std::string ToString() const;
};

enum class OfferStatus { Available, PlayerBidOnIt, WasBoughtBySomeone };  // "Player" is any participant

struct AuctionMerchandise {
    AuctionContent content;
    OfferStatus status = OfferStatus::Available;
    std::string buyer;
    std::optional<AuctionAction> victoriousBidAction, victoriousBuyoutAction;

    bool WasWonByBid() const { return victoriousBidAction.has_value(); }
    void SetBuyoutOwner(const AuctionAction& action);
    void SetBidWinner(const AuctionAction& action);
};

struct AuctionParticipant {
    std::string id, name, picture;

    bool operator==(const AuctionParticipant& other) const { return id == other.id; }
};

struct AuctionHousePlayerStats {
    std::string playerId, name, picture;
    int level = 0;  // of the city
    float engagementScore = 0;

    AuctionParticipant ToParticipant() const { return {playerId, name, picture}; }
    std::string ToString() const;
};

enum class AuctionServerStatus { Available, Cooldown, NotAvailable };

struct AuctionScheduleTime {
    std::uint64_t start = 0, end = 0;
    std::uint64_t winDuration = 0;  // how long a bid must stand to win
    AuctionServerStatus status = AuctionServerStatus::Available;
};

// One room of a lobby.
struct AuctionSessionData {
    std::string cityId, roomId, providerId;
    bool playerWon = false;

    bool IsValid() const { return !cityId.empty() && !roomId.empty() && !providerId.empty(); }
    std::string ToString() const;
};

// A snapshot of a room, as the player sees it. Each answer of the room replaces it.
struct Auction {
    using Amounts = OrderedMap<UniqueId, std::uint64_t>;

    std::string id;  // of the room
    UniqueId cityId;
    std::uint64_t auctionStartedTimestamp = 0, auctionEndTimestamp = 0, auctionLastUpdateTimestamp = 0;
    Amounts minBidCosts, bidIncrements, buyoutCosts, minContentCosts;
    OrderedMap<UniqueId, std::vector<AuctionAction>> actions;
    OrderedMap<UniqueId, AuctionMerchandise> merchandises;
    std::vector<AuctionParticipant> participants;         // the player first
    std::vector<AuctionActionSettlement> settledActions;  // the player's

    bool IsStillActive(std::uint64_t now) const { return !IsTimerOut(now) && IsMerchandiseAvailable(); }
    bool IsTimerOut(std::uint64_t now) const { return now >= auctionEndTimestamp; }
    bool IsMerchandiseAvailable() const;

    // These log why they refuse. Whether a bid is the highest is for the screen to check.
    bool IsBidActionValid(const AuctionAction& action, const IPlayerProxy& player) const;
    bool IsBuyoutActionValid(const AuctionAction& action, const IPlayerProxy& player) const;

    bool IsPlayerActionSuccessful(const AuctionAction& action) const;
    bool IsBidSuccessful(const AuctionAction& action) const;
    bool IsBuyoutSuccessful(const AuctionAction& action) const;
    // That participant's first bid, or nullptr.
    const AuctionAction* HasPlayerBidOnMerchandise(const UniqueId& contentId,
                                                   const std::string& playerId) const;

    std::string PrintInfo() const;
};

}  // namespace Velmora
