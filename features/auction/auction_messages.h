#pragma once

#include "features/auction/auction.h"
#include "messages/auction_time.h"

namespace Velmora {

class AuctionSettingsModule;

enum class OperationStatus { Succeeded, Failed };
enum class AuctionOperationResults { NotSpecify, AuctionSessionNotFound, AuctionNotAvailableRightNow };

// --- to the auction house service, which carries out one at a time ---

struct AuctionOperationResponse : ResponseMessage {
    std::vector<Auction> auctions;
    OperationStatus status = OperationStatus::Failed;
    AuctionOperationResults result = AuctionOperationResults::NotSpecify;
};

// The lobby of the current city; a new one when it has expired. Not answered while the service is busy.
struct LoadSavedAuctionResponse : AuctionOperationResponse {};
struct LoadSavedAuctionRequest : RequestMessageFor<LoadSavedAuctionResponse> {};

struct SearchAuctionResponse : AuctionOperationResponse {};
struct SearchAuctionRequest : RequestMessageFor<SearchAuctionResponse> {};

struct AuctionHouseStartAuctionResponse : AuctionOperationResponse {};
struct AuctionHouseStartAuctionRequest : RequestMessageFor<AuctionHouseStartAuctionResponse> {
    std::string auctionId;
};

// Lets the rivals act, and settles an auction that is over. Not answered while the service is busy.
struct UpdateAuctionResponse : AuctionOperationResponse {};
struct UpdateAuctionRequest : RequestMessageFor<UpdateAuctionResponse> {
    std::string auctionId;
};

// The service fills in the action's time and player.
struct SendAuctionActionResponse : AuctionOperationResponse {};
struct SendAuctionActionRequest : RequestMessageFor<SendAuctionActionResponse> {
    std::string roomId;
    AuctionAction actionTargeted;
};

struct LeaveAuctionResponse : ResponseMessage {
    bool isLeft = false;
};
// It counts as lost, unless it was won and paid for just now. Then the player stays for the reward.
struct LeaveAuction : RequestMessageFor<LeaveAuctionResponse> {
    Auction auction;
};
struct ResetAuctionSession : DirectMessage {  // it may be played anew
    Auction auction;
};

struct AuctionHouseSettingsResponse : ResponseMessage {
    std::shared_ptr<const AuctionSettingsModule> auctionHouseSettings;
};
struct AuctionHouseSettingsRequest : RequestMessageFor<AuctionHouseSettingsResponse> {};

// --- the clock; what other rooms need of it is in messages/auction_time.h ---

struct EnableAuctionTimeManagerPause : DirectMessage {};
struct DisableAuctionTimeManagerPause : DirectMessage {};
struct AuctionHouseCountdownCue : DirectMessage {
    std::string name;
};

// --- to the local provider, which keeps the schedule ---

struct SendAuctionSettings : DirectMessage {
    std::shared_ptr<const AuctionSettingsModule> settings;
};

struct AuctionAvailabilityResponse : ResponseMessage {
    AuctionServerStatus status = AuctionServerStatus::NotAvailable;
    std::int64_t nextSession = 0;
};
struct AuctionAvailabilityRequest : RequestMessageFor<AuctionAvailabilityResponse> {};

struct AuctionSlotTimestampsResponse : ResponseMessage {
    AuctionScheduleTime schedule;
};
struct AuctionCreationSlotTimestampsResponse : AuctionSlotTimestampsResponse {};
struct AuctionResetSlotTimestampsResponse : AuctionSlotTimestampsResponse {};
struct AuctionSlotTimestampsRequest : RequestMessageFor<AuctionSlotTimestampsResponse> {
    using Family = AuctionSlotTimestampsRequest;
};
template <class TResponse>
struct AuctionSlotTimestampsRequestFor : AuctionSlotTimestampsRequest {
    using Response = TResponse;
};

// --- between the service and its record; cities go by their raw ids ---

struct AuctionSessionDataSetup : DirectMessage {
    OrderedMap<std::string, std::vector<AuctionSessionData>> auctions;  // the finished ones
    OrderedMap<std::string, std::uint64_t> auctionExpirationTimestamps;
};
struct AuctionSessionDataSaveNotice : DirectMessage {
    std::vector<AuctionSessionData> sessionDatas;
};
struct AuctionGenerationTimestampSaveNotice : DirectMessage {
    std::string cityId;
    std::uint64_t timestamp = 0;
};
struct AuctionClearSessionsSaveNotice : DirectMessage {
    std::string cityId;
};

// --- nobody sends or answers these yet ---

struct AuctionHouseDataResponse : ResponseMessage {};
struct AuctionHouseDataRequest : RequestMessageFor<AuctionHouseDataResponse> {};
struct AuctionSessionDataResponse : ResponseMessage {
    AuctionSessionData data;
};
struct AuctionSessionDataRequest : RequestMessageFor<AuctionSessionDataResponse> {
    UniqueId cityId;
};

}  // namespace Velmora
