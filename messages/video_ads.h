#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

class CountdownTimer;

// Videos that the player watches for a reward. AdsHandler (simulation/ads/) does the talking for a feature.

// Says nothing about whether the ad network has a video ready.
enum class VideoAdStatus { Unavailable, OnCooldown, Available };

struct GetVideoAdStatusResponse : ResponseMessage {
    UniqueId videoAdId;
    VideoAdStatus adStatus = VideoAdStatus::Unavailable;
    std::shared_ptr<const CountdownTimer> cooldownTimer;  // only with OnCooldown
};
struct GetVideoAdStatusRequest : RequestMessageFor<GetVideoAdStatusResponse> {
    UniqueId videoAdId;
};

// On success the ad's own reward is on its way and its cooldown runs.
struct PlayVideoAdResponse : ResponseMessage {
    bool isSuccess = false;
    UniqueId videoAdId;
};
struct PlayVideoAdRequest : RequestMessageFor<PlayVideoAdResponse> {
    UniqueId videoAdId;
    UniqueId videoAdSource;  // where it was offered, for analytics
    std::shared_ptr<const CountdownTimer> cooldownTimerOverride;
};

// One available ad can be put aside for a screen to play later.
struct RegisterPendingVideoAdMessage : DirectMessage {
    UniqueId videoAdId;
};
struct GetPendingVideoAdResponse : ResponseMessage {
    UniqueId pendingVideoAdId;
};
struct GetPendingVideoAdRequest : RequestMessageFor<GetPendingVideoAdResponse> {};
struct PlayPendingVideoAdMessage : DirectMessage {};

}  // namespace Velmora
