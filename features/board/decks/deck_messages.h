#pragma once

#include <optional>
#include <string>

#include "core/messaging/message.h"
#include "messages/rewards.h"

namespace Velmora {

struct DrawResult {
    UniqueId cardId;
    std::string descriptionKey, flavourKey;
    std::string imageId;
    Reward reward;  // of a Chance card: the kind of its buff, once
};

// A draw that fails costs nothing: it came too early or during another one, or the deck had no card.
struct DrawRewardResponse : ResponseMessage {
    std::optional<DrawResult> result;
};
struct DrawChanceRewardResponse : DrawRewardResponse {};
struct DrawDrummetRewardResponse : DrawRewardResponse {};
struct DrawRewardRequest : RequestMessageFor<DrawRewardResponse> {
    bool isBonusClaim = false;  // the player has watched a video
};
struct DrawChanceRewardRequest : DrawRewardRequest {
    using Response = DrawChanceRewardResponse;
};
struct DrawDrummetRewardRequest : DrawRewardRequest {
    using Response = DrawDrummetRewardResponse;
};

// Grants what the open city's last Drummet card gives, unless that has happened.
struct ClaimDrummetReward : DirectMessage {};

}  // namespace Velmora
