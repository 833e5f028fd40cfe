#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

struct AuctionSessionData;

// The clock of the auctions: Unix seconds, less the time that it has stood still.
class IAuctionHouseTimeTracker {
public:
    virtual ~IAuctionHouseTimeTracker() = default;
    virtual bool IsPaused() const = 0;
    virtual std::uint64_t GetCurrentTimestamp() const = 0;
};

struct AuctionTimeManagerResponse : ResponseMessage {
    std::shared_ptr<const IAuctionHouseTimeTracker> timeTracker;
};
struct AuctionTimeManagerRequest : RequestMessageFor<AuctionTimeManagerResponse> {};

struct PauseAuctionTime : DirectMessage {};
struct ResumeAuctionTime : DirectMessage {};
// At a cue of the countdown the clock stops by itself and the tutorial starts. Empty fields change nothing.
struct EnableAuctionTimeAutoPause : DirectMessage {
    std::string autoCue;
    UniqueId tutorialId;
};
struct DisableAuctionTimeAutoPause : DirectMessage {};

// The finished rooms of the current city, and when its lobby is renewed.
struct GetAuctionSessionDataResponse : ResponseMessage {
    OrderedMap<std::string, std::shared_ptr<const AuctionSessionData>> auctionSessionDataDict;
    std::uint64_t auctionExpirationTimestamp = 0;
};
struct GetAuctionSessionDataRequest : RequestMessageFor<GetAuctionSessionDataResponse> {};

// The next visit finds new lots if nothing is left of the present ones.
struct RenewSoldOutAuctions : DirectMessage {};

// What the lobby of the current city offers; told whenever that changes, from the player's first visit on.
struct AuctionLots : BroadcastMessage {
    std::vector<UniqueId> onOffer;
    std::vector<UniqueId> won;
};

}  // namespace Velmora
