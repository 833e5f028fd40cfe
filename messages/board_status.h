#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "messages/currency.h"

namespace Velmora {

class GameEntity;
class IPlayerProxy;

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

// The cards that can still be won, by stars (s1 to s5) and by kind of tax card.
struct StillyardInfoOddsPopupData {
    OrderedMap<UniqueId, int> cardCounts;
    OrderedMap<UniqueId, float> cardWeights;
    float totalCardsWeights = 0;
};

// The wheel of the open city, and the coffer that all cities share. Without a wheel there are no cards and
// every claim fails.
class IStillyardController {
public:
    using Completion = std::function<void(TransactionStatus)>;

    virtual std::shared_ptr<IPlayerProxy> Player() const = 0;
    virtual int CityLevel() const = 0;  // the highest of all cities

    virtual std::vector<std::shared_ptr<GameEntity>> AvailableCards() = 0;  // draws the day's set if needed
    virtual int SetNumber() const = 0;  // changes whenever a set is dropped
    virtual StillyardInfoOddsPopupData InfoPopupData() const = 0;
    virtual int TotalAvailableCardsCount() const = 0;
    virtual bool IsClaimed(int cardIndex) const = 0;  // or passed over, as it couldn't be won
    virtual bool IsWon(int cardIndex) const = 0;
    virtual int RewardIndex() const = 0;  // of the card that was won and not yet claimed, or -1

    virtual bool HasRewardToClaim() const = 0;
    virtual bool HasCardsToClaim() const = 0;
    virtual bool HasFreeClaimAvailable() const = 0;
    virtual bool HasAdClaimAvailable() const = 0;
    virtual Currency NextDrawCost() const = 0;
    virtual Currency NextCofferGain() const = 0;
    virtual std::uint64_t CofferValue() const = 0;
    virtual TimeSpan TimeLeftUntilReset() const = 0;

    virtual void RequestReset() = 0;           // drops only sets whose day is over
    virtual void EnsureNextDrawIsValid() = 0;  // passes over cards that can no longer be won

    // The completion may be called at once.
    virtual void TryPaidClaiming(Completion completion) = 0;  // the first one of a day is free
    virtual void ClaimWithAd(bool isAdWatched, Completion completion) = 0;
    virtual void ClaimReward(Completion completion) = 0;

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
