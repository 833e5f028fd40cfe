#pragma once

#include <functional>
#include <vector>

#include "core/messaging/message.h"
#include "engine/base/date_time.h"
#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

struct OrvaneReward {
    Reward singleReward;
    Reward doubleReward;  // in its place, after a video

    bool operator==(const OrvaneReward&) const = default;
};

// The start square, for its screen.
class OrvaneProviderProxy {
public:
    virtual int CurrentRewardIndex() const = 0;  // of the next reward, 0 to 6
    virtual OrvaneReward CurrentReward() = 0;
    virtual std::vector<OrvaneReward> GetRewards() = 0;                   // the whole week
    virtual std::uint64_t ShownQuantity(const Reward& reward) const = 0;  // of a pack: its cards
    virtual bool HasAvailableReward() const = 0;
    virtual bool HasAvailableVideo() const = 0;
    virtual bool AreDoubleRewardsAvailable() const = 0;

    virtual void WatchAd(std::function<void(bool isSuccess)> onAdWatched) = 0;
    // Only while a reward is available. The callback may be empty.
    virtual void ClaimCurrentReward(const Reward& reward, const std::function<void()>& onRewardClaimed) = 0;

protected:
    ~OrvaneProviderProxy() = default;
};

struct OrvaneProviderProxyResponse : ResponseMessage {
    Ref<OrvaneProviderProxy> provider;
};
struct OrvaneProviderProxyRequest : RequestMessageFor<OrvaneProviderProxyResponse> {};

struct OrvaneRemainingTimeResponse : ResponseMessage {
    TimeSpan remainingTime;  // until the next day
};
struct OrvaneRemainingTimeRequest : RequestMessageFor<OrvaneRemainingTimeResponse> {};

}  // namespace Velmora
