// The end of an auction. The room records the outcome first, so that nothing is settled twice. Payment, cards and
// save then follow within one frame, so that no save holds the one without the other.

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "features/auction/auction_house_service.h"
#include "features/auction/auction_rules.h"
#include "messages/currency.h"
#include "messages/player.h"
#include "messages/rewards.h"

namespace Velmora {

// Carries one settlement through a chain of messages, with currentSettleAuctionRequest as the
// state that the steps share. CheckSettlement stores what is due there and sends it to the room,
// OnActionsSettled keeps the room's answer and asks for payment if something was won, and OnPaid
// records the result and hands out the cards. Without a win, or when the payment fails, the chain
// goes straight to FinishSettlement, which needs the room set by OnActionsSettled.
void AuctionHouseService::CheckSettlement(const Auction& auction) {
    auto settlements = AuctionRules::SettleAuction(auction, player->PlayerId(), Now());
    // A completed record without a settlement in the room means that the player's part ended
    // without one, so nothing is settled afterwards.
    const bool wasLeft = FindCompleted(auction.id) && auction.settledActions.empty();
    if (settlements.empty() || wasLeft) return Finish(OperationStatus::Succeeded, {auction});

    const AuctionSessionData* session = FindSession(auction.id);
    if (!session)
        throw StateError("auctionsSessionData doesn't contains a session with id:" + cityId.RawValue());
    work = Work::Settlement;
    // The list is copied here before the next statement moves it away; the later steps read this
    // copy.
    currentSettleAuctionRequest = {.actionsToSettle = settlements};
    Send(ActionToSettleRequest{.playerId = player->PlayerId(),
                               .actions = std::move(settlements),
                               .sessionData = *session,
                               .timestamp = Now()});
}

void AuctionHouseService::OnActionsSettled(const ActionToSettleResponse& response) {
    if (response.status == OperationStatus::Failed) {
        DebugTools::LogError("Could not settle the action requested");
        return Finish(OperationStatus::Failed);
    }
    SettleAuctionRequest& settling = currentSettleAuctionRequest.value();
    settling.room = response.rooms.at(0);

    TransactionMultipleRequest payment;
    for (const AuctionActionSettlement& settlement : settling.actionsToSettle) {
        if (settlement.IsWin())
            payment.transactions.emplace_back(TransactionTypes::Withdrawal, settlement.currency);
    }
    // The wins go into one request, so OnPaid gets a single status for them together.
    if (!payment.transactions.empty()) return Send(Synchronous(std::move(payment)));
    // Nothing was won. An existing record is kept, so that this loss can't overwrite it.
    if (!FindCompleted(settling.room->RoomId())) SaveCompletedAuction(settling.room->RoomId(), false);
    FinishSettlement();
}

void AuctionHouseService::OnPaid(const TransactionResponse& response) {
    const SettleAuctionRequest& settling = currentSettleAuctionRequest.value();
    const Auction& auction = auctions.at(settling.room->RoomId());
    const bool hasPaid = response.status == TransactionStatus::Succeeded;
    // A win that couldn't be paid is recorded as lost, and no cards follow.
    SaveCompletedAuction(auction.id, hasPaid);
    if (!hasPaid) return FinishSettlement();

    std::vector<Reward> cards;
    for (const AuctionActionSettlement& settlement : settling.actionsToSettle) {
        if (!settlement.IsWin()) continue;
        cards.push_back(
            {settlement.contentId, auction.merchandises.at(settlement.contentId).content.quantity});
        GameActionMessage::Broadcast<Tags::WinAuction>(Communicator(), {settlement.contentId});
        Send(AuctionWon{});
    }
    Send(Synchronous(
        RewardContainerOf<StoreAvailableRewardRequest>(UniqueId(AUCTION_HOUSE_REWARD_NAME), cards)));
}

void AuctionHouseService::FinishSettlement() {
    if (!currentSettleAuctionRequest) return;
    Broadcast(Synchronous(MandatorySaveMessage{}));
    ResumeAndSucceed({Remember(*currentSettleAuctionRequest->room)});
}

void AuctionHouseService::SaveCompletedAuction(const std::string& roomId, bool hasWon) {
    const AuctionSessionData* session = FindSession(roomId);
    if (!session) return;
    AuctionSessionData& completed = completedSessionData[cityId.RawValue()][roomId] = *session;
    completed.playerWon = hasWon;
    // The notice takes a copy of the record, so playerWon has to be set before.
    Send(Synchronous(AuctionSessionDataSaveNotice{.sessionDatas = {completed}}));
    TellLots();
}

}  // namespace Velmora
