#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "features/auction/auction_messages.h"

namespace Velmora {

class AuctionHouseService;

class AuctionHouseServiceProvider
    : public ProviderFor<AuctionHouseService, AuctionHouseServiceProvider, ProviderCommunicatorBehaviour> {
public:
    static constexpr std::uint64_t AUCTION_TICKET_COST_PER_ACTION_DEFAULT = 1;

    // In tickets. Nobody charges them at present.
    std::uint64_t bidCost = AUCTION_TICKET_COST_PER_ACTION_DEFAULT;
    std::uint64_t buyoutCost = AUCTION_TICKET_COST_PER_ACTION_DEFAULT;
    std::uint64_t GetCostPerAction(AuctionActionTypes type) const {
        return type == AuctionActionTypes::Buyout ? buyoutCost : bidCost;
    }

    int Priority() const override { return 0; }
};

// Auctions are always open: one slot follows the other, from the moment that this was created.
class LocalAuctionHouseServiceProvider final : public AuctionHouseServiceProvider {
public:
    AuctionScheduleTime FindSchedule() const;  // not available before the settings have come

    void OnCreated() override;

private:
    void SetupCommunicatorCallback() override;

    std::int64_t scheduleStartTime = 0;
    std::shared_ptr<const AuctionSettingsModule> auctionSettings;
};

}  // namespace Velmora
