/*
 * Defines the messages that ask for auction rooms or change them, and the read-only view of a room
 * that the answers carry. Each request is tied to its own response type, and these responses all
 * derive from AuctionRoomResponse, so one piece of code can fill in status and rooms for every
 * request. ResetAuctionRoom has no response type: its sender learns nothing back.
 */
#pragma once

#include "features/auction/auction_messages.h"

namespace Velmora {

// The protocol between the auction house service and whoever runs its rooms.

class ISequenceReport {
public:
    virtual ~ISequenceReport() = default;
    virtual const std::vector<AuctionAction>& Actions() const = 0;  // oldest first
    virtual std::uint64_t BidStep() const = 0;                      // in coins
};

// Receivers hold it through a shared pointer to const, so they can read a room but not change it
// through this interface.
class IRoomActionSequence {
public:
    virtual ~IRoomActionSequence() = default;
    virtual const std::string& RoomId() const = 0;
    virtual const std::string& ProviderId() const = 0;
    virtual const UniqueId& CityId() const = 0;
    virtual std::uint64_t AuctionStartedTimestamp() const = 0;
    virtual std::uint64_t AuctionEndTimestamp() const = 0;
    virtual std::uint64_t AuctionLastUpdateTimestamp() const = 0;
    virtual const std::vector<AuctionContent>& AuctionContents() const = 0;
    virtual const std::vector<AuctionParticipant>& Participants() const = 0;
    virtual const ISequenceReport* FindSequenceReport(const UniqueId& contentId) const = 0;
    virtual std::vector<AuctionActionSettlement> GetSettledActions(
        const std::string& participantId) const = 0;
};
using RoomSequencePtr = std::shared_ptr<const IRoomActionSequence>;

struct AuctionRoomResponse : ResponseMessage {
    std::vector<RoomSequencePtr> rooms;
    // Starts as Failed, so an answer counts as a success only once the status has been set.
    OperationStatus status = OperationStatus::Failed;
};

struct SavedAuctionRoomResponse : AuctionRoomResponse {};
struct SavedAuctionRoomRequest : RequestMessageFor<SavedAuctionRoomResponse> {
    UniqueId cityId;
};

// Makes new rooms.
struct AuctionHouseSearchRoomResponse : AuctionRoomResponse {};
struct AuctionRoomRequest : RequestMessageFor<AuctionHouseSearchRoomResponse> {
    UniqueId cityId;
    AuctionHousePlayerStats stats;
};

struct AuctionHousePushActionResponse : AuctionRoomResponse {};
// sessionData names both the provider and the room that the action is for.
struct PushActionRoomRequest : RequestMessageFor<AuctionHousePushActionResponse> {
    AuctionAction actionTargeted;
    AuctionSessionData sessionData;
    std::uint64_t timestamp = 0;
};

struct AuctionHouseUpdateAuctionResponse : AuctionRoomResponse {};
struct UpdateRoomRequest : RequestMessageFor<AuctionHouseUpdateAuctionResponse> {
    AuctionSessionData sessionData;
    std::uint64_t timestamp = 0;
};

struct UpdateStartTimeResponse : AuctionRoomResponse {};
struct UpdateStartTimeRequest : RequestMessageFor<UpdateStartTimeResponse> {
    AuctionSessionData sessionData;
    std::uint64_t timestamp = 0;
};

struct ActionToSettleResponse : AuctionRoomResponse {};
// playerId is the participant whose actions are settled; the room and its provider come from
// sessionData.
struct ActionToSettleRequest : RequestMessageFor<ActionToSettleResponse> {
    std::string playerId;
    std::vector<AuctionActionSettlement> actions;
    AuctionSessionData sessionData;
    std::uint64_t timestamp = 0;
};

struct DeleteRoomsResponse : AuctionRoomResponse {};
// One provider id covers the whole list, so rooms of different providers need separate requests.
struct DeleteRoomsRequest : RequestMessageFor<DeleteRoomsResponse> {
    std::vector<std::string> rooms;
    std::string providerId;
};

// The id of the auction serves as the room id.
struct ResetAuctionRoom : DirectMessage {
    Auction auction;
};

}  // namespace Velmora
