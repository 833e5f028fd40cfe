/*
 * Shows how an auction ended: a win offers the reward button, a loss the exit button, and speech,
 * sound and the winner's panel follow the same outcome. ShowComponent derives all this from the
 * handler, hands ShowWinner the coins to add to the bid, and then reports the finished auction.
 * Collecting starts the card's flight, whose signal closes the view, while the exit button closes
 * it directly.
 */
#include "features/auction/screen/reward_state.h"

#include "core/analytics/analytics_message.h"
#include "core/messaging/message_service.h"
#include "engine/animation/director.h"
#include "engine/ui/control.h"
#include "features/auction/screen/follow_up_price.h"
#include "messages/analytics_events.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void AuctionHouseRewardStateComponent::Describe(Description& reward) {
    using Self = AuctionHouseRewardStateComponent;
    reward.Add<&Self::btnCollectReward, &Self::btnExitAuctionHouse, &Self::winner, &Self::imgSoftCurrency,
               &Self::imgHardCurrency, &Self::celebration, &Self::winnerTokenVisualInstance,
               &Self::txtWinnerBidAmount, &Self::flyingCardTimeline, &Self::locStringWin,
               &Self::locStringWinShortOfCoins, &Self::locStringLose, &Self::locStringLoseUpgrade,
               &Self::collectYourCard, &Self::auctionLost, &Self::playerWon>();
}

std::vector<AwaitedSignal> AuctionHouseRewardStateComponent::AwaitedSignals() {
    return {{flyingCardTimeline, "CardCollected", [this] { closeView(); }}};
}

void AuctionHouseRewardStateComponent::RegisterDelegates() {
    btnCollectReward->clicked.Add(this, &AuctionHouseRewardStateComponent::CollectReward);
    btnExitAuctionHouse->clicked.Add(this, closeView);
}

void AuctionHouseRewardStateComponent::ShowComponent() {
    // The last card may have flown away.
    flyingCardTimeline->Stop();
    // CollectReward holds the timeline at its end, so the pose has to be applied anew for the next
    // showing.
    flyingCardTimeline->Evaluate();

    const bool hasWon = handler->TryGetPlayerMerchandiseWon() != nullptr;
    topHudPanel->SetVisible(false);
    hasWon ? rewardSlot->ShowWinState() : rewardSlot->ShowLoseState();
    speechBubble->Show();
    const bool isOwnedLot = handler->ActiveAuctionEntity()->Require<CardModule>().Purchased();
    const std::uint64_t followUp = FollowUpPriceOf(*handler->ActiveAuctionEntity(), buffController.get());
    // Winning the card and affording what follows are separate: with 10 coins and a follow-up of
    // 70, the speech names the 70 and ShowWinner gets 0.
    const bool canUseCard = Coins() >= followUp;
    if (hasWon && !canUseCard)
        speechBubble->SetSpeechText(locStringWinShortOfCoins, {std::to_string(followUp)});
    else
        speechBubble->SetSpeechText(hasWon       ? locStringWin
                                    : isOwnedLot ? locStringLoseUpgrade
                                                 : locStringLose);
    AudioService::Post(hasWon ? playerWon : auctionLost);
    celebration->SetActive(hasWon);
    btnCollectReward->Object().SetActive(hasWon);
    // CollectReward switches the button off, so without this a later win could not be collected.
    btnCollectReward->SetInteractable(true);
    btnExitAuctionHouse->Object().SetActive(!hasWon);
    ShowWinner(hasWon && canUseCard ? followUp : 0);

    AnalyticsMessage::Send(std::make_shared<AnalyticsAuctionCompleted>(
        handler->ActiveAuctionEntity()->ContentId().RawValue(), handler->CurrentPlayerNumberOfBidMade(),
        static_cast<float>(handler->HighestBid()), handler->Buyout() != 0, hasWon, handler->Buyout()));
    Bus().Broadcast(UpdateDisplayedCurrency{});
}

// A player's bid is named together with the coins that follow it at once, as it was while bidding.
void AuctionHouseRewardStateComponent::ShowWinner(std::uint64_t followUp) {
    const AuctionMerchandise& lot =
        handler->ActiveAuction().merchandises.at(handler->ActiveAuctionEntity()->ContentId());
    // A buyout takes precedence over a bid. With neither, the panel is hidden before the buyer is
    // looked up.
    const auto& action = lot.victoriousBuyoutAction ? lot.victoriousBuyoutAction : lot.victoriousBidAction;
    winner->SetActive(action.has_value());
    if (!action) return;
    winnerTokenVisualInstance->SetUniqueId(UniqueId(handler->FindParticipant(lot.buyer).picture));
    const bool isBid = action->type == AuctionActionTypes::Bid;
    imgHardCurrency->SetActive(!isBid);
    imgSoftCurrency->SetActive(isBid);
    // A winning bid of 250 with a follow-up of 70 shows as 320. A buyout is shown with the other
    // currency, so the coins are not added to it.
    txtWinnerBidAmount->SetNumber(
        static_cast<std::int64_t>(action->currency.amount + (isBid ? followUp : 0)));
}

void AuctionHouseRewardStateComponent::CollectReward() {
    // The back button calls this without a click, so the check here keeps a second press from
    // restarting the flight.
    if (!btnCollectReward->Interactable()) return;
    btnCollectReward->SetInteractable(false);
    flyingCardTimeline->Play(Director::AtEnd::Hold);
    AudioService::Post(collectYourCard);
}

void AuctionHouseRewardStateComponent::OnAndroidBackButton() {
    // ShowComponent activates one of the two buttons, and back does what that one does.
    btnCollectReward->Object().IsActive() ? CollectReward() : closeView();
}

}  // namespace Velmora
