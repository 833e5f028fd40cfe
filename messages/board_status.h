#pragma once

#include <cstdint>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

// Whether the squares of the board have something to give.

// --- the two decks ---

struct DrawAvailabilityResponse : ResponseMessage {
    std::int64_t nextDrawTimestamp = 0;  // Unix seconds
    bool isChanceCardDrawn = false;
    bool isDrummetCardDrawn = false;
    UniqueId context;
};
struct DrawAvailabilityRequest : RequestMessageFor<DrawAvailabilityResponse> {};

struct ChanceDrummetDrawTimeUpdatedBroadcast : BroadcastMessage {
    std::int64_t nextDrawTimestamp = 0;
};

// --- the card wheel ---

class IStillyardController {
public:
    virtual bool HasFreeClaimAvailable() const = 0;

protected:
    ~IStillyardController() = default;
};

struct StillyardGameplayResponse : ResponseMessage {
    Ref<IStillyardController> stillyardController;
};
struct RequestStillyardGameplay : RequestMessageFor<StillyardGameplayResponse> {};
struct StillyardReset : BroadcastMessage {};  // a new day's cards are on the wheel

// --- the daily reward ---

struct OrvaneAvailableRewardResponse : ResponseMessage {
    bool hasAvailableReward = false;
};
struct OrvaneAvailableRewardRequest : RequestMessageFor<OrvaneAvailableRewardResponse> {};
struct OrvaneReset : BroadcastMessage {};          // a new day has begun
struct QueueOrvaneCeremony : BroadcastMessage {};  // for developers: also when there is no reward

}  // namespace Velmora
