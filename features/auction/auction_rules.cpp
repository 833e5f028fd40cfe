#include "features/auction/auction_rules.h"

#include <algorithm>

namespace Velmora {
namespace {

AuctionMerchandise FindMerchandiseStatus(const AuctionContent& content,
                                         const std::vector<AuctionAction>& actions) {
    AuctionMerchandise merchandise{.content = content};
    // A buyout beats bids, whatever their amount or order; if there are several buyouts, the first
    // in the list counts.
    const auto buyout = std::ranges::find(actions, AuctionActionTypes::Buyout, &AuctionAction::type);
    if (buyout != actions.end())
        merchandise.SetBuyoutOwner(*buyout);
    else if (!actions.empty())
        merchandise.status = OfferStatus::PlayerBidOnIt;
    return merchandise;
}

// Of equal bids the earlier one wins.
void AppraiseBidWinner(AuctionMerchandise& merchandise, const std::vector<AuctionAction>& actions) {
    // This status also means that there is at least one action, which the dereference below needs.
    if (merchandise.status != OfferStatus::PlayerBidOnIt) return;
    merchandise.SetBidWinner(
        *std::ranges::max_element(actions, {}, [](const AuctionAction& bid) { return bid.currency.amount; }));
}

bool IsMerchandiseSettled(const Auction& auction, const UniqueId& contentId, const std::string& playerId) {
    return std::ranges::any_of(auction.settledActions, [&](const AuctionActionSettlement& settlement) {
        return settlement.contentId == contentId && settlement.playerId == playerId;
    });
}

}  // namespace

Auction AuctionRules::DecompileRoomSequence(const std::string& playerId, const IRoomActionSequence& room,
                                            std::uint64_t now) {
    Auction auction{.id = room.RoomId(),
                    .cityId = room.CityId(),
                    .auctionStartedTimestamp = room.AuctionStartedTimestamp(),
                    .auctionEndTimestamp = room.AuctionEndTimestamp(),
                    .auctionLastUpdateTimestamp = room.AuctionLastUpdateTimestamp(),
                    .participants = room.Participants(),
                    .settledActions = room.GetSettledActions(playerId)};
    for (const AuctionContent& content : room.AuctionContents()) {
        const UniqueId& id = content.id;
        // The maps are keyed by content id, so a second entry would overwrite the first.
        if (auction.merchandises.contains(id)) throw StateError(Format("The room offers {0} twice", id));
        const ISequenceReport* report = room.FindSequenceReport(id);
        // A content without a report still gets an entry, with an empty list.
        const auto& actions = auction.actions[id] = report ? report->Actions() : std::vector<AuctionAction>();
        AuctionMerchandise& merchandise = auction.merchandises[id] = FindMerchandiseStatus(content, actions);
        // Before the end the highest bid can still be beaten, so no bid winner is set yet.
        if (auction.IsTimerOut(now)) AppraiseBidWinner(merchandise, actions);
        auction.bidIncrements[id] = report ? report->BidStep() : content.minimumPrice.amount;
        auction.minBidCosts[id] = content.minimumPrice.amount;
        auction.buyoutCosts[id] = content.buyoutPrice.amount;
        auction.minContentCosts[id] = content.contentPrice.amount;
    }
    return auction;
}

std::vector<AuctionActionSettlement> AuctionRules::SettleAuction(const Auction& auction,
                                                                 const std::string& playerId,
                                                                 std::uint64_t now) {
    using enum ActionSettlementType;
    const bool isOver = !auction.IsStillActive(now);
    std::vector<AuctionActionSettlement> settlements;
    for (const auto& [id, merchandise] : auction.merchandises) {
        if (IsMerchandiseSettled(auction, id, playerId)) continue;
        const auto settle = [&](ActionSettlementType type, const Currency& price) {
            settlements.push_back({playerId, id, type, price, now});
        };
        const auto& buyout = merchandise.victoriousBuyoutAction;
        if (buyout && buyout->playerId == playerId) {
            settle(BoughtOut, buyout->currency);
            const AuctionAction* bid = auction.HasPlayerBidOnMerchandise(id, playerId);
            // The player's own bid adds a second settlement for the same lot: with a bid of 300
            // and a buyout at 1000, an auction that is over yields BoughtOut for 1000 and
            // BidAndBought for 300. While it still runs, just the first is due.
            if (bid && isOver) settle(BidAndBought, bid->currency);
        } else if (isOver) {
            // Also what nobody bid on: it is the settlement that ends an auction for the screen.
            const auto& winner = buyout ? buyout : merchandise.victoriousBidAction;
            // A buyout by another player comes before the best bid. The loser's settlement carries
            // the winner's price, or a default Currency if there is no winner.
            settle(winner && winner->playerId == playerId ? SuccessfulBid : UnsuccessfulBid,
                   winner ? winner->currency : Currency());
        }
    }
    return settlements;
}

}  // namespace Velmora
