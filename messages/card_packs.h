#pragma once

#include <memory>

#include "engine/base/ordered_map.h"
#include "messages/rewards.h"

namespace Velmora {

class AdExtraRewardModule;
class CardPackModule;
class CardPackOddsReport;
class IInventory;

// A pack is granted like any other reward (messages/rewards.h). Gifts come this way, and open without a
// ceremony.
struct GiftCardPackRequest : CollectCardPackRewardRequest {
    UniqueId packId;
    std::uint64_t amount = 0;
};

// A pack was opened and its content is the player's. The screens make its CardPackOpeningCeremony of this.
struct CardPackOpeningCeremonyTriggerMessage : BroadcastMessage {
    UniqueId packId;
    std::shared_ptr<const IInventory> activeInventory;
    std::vector<Reward> rewardsToDisplay;
    OrderedMap<UniqueId, int> previousCardCopies;                    // before the pack
    std::shared_ptr<const AdExtraRewardModule> adExtraRewardModule;  // none without a bonus for a video
};

// Opens a pack many times without granting anything.
struct CardPackOddsReportResponse : ResponseMessage {
    std::shared_ptr<const CardPackOddsReport> report;
};
struct CardPackOddsReportRequest : RequestMessageFor<CardPackOddsReportResponse> {
    std::shared_ptr<CardPackModule> cardPack;
    int iterations = 0;
};

}  // namespace Velmora
