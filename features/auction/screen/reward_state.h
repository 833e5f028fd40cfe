/*
 * Declares the closing stage of the auction screen, which listens for the signal that its own card
 * animation sends back.
 */
#pragma once

#include "features/auction/screen/auction_house_state_component.h"
#include "ui/views/awaited_signals.h"

namespace Velmora {

// Who got the lot, and for how much.
class AuctionHouseRewardStateComponent : public AuctionHouseStateComponent, public ISignalListener {
public:
    void ShowComponent() override;
    void OnAndroidBackButton() override;
    std::vector<AwaitedSignal> AwaitedSignals() override;

    static void Describe(Description& reward);

private:
    void RegisterDelegates() override;
    // Takes the coins to add to a winning bid, or 0 to show the bid alone; a buyout ignores them.
    void ShowWinner(std::uint64_t followUp);
    void CollectReward();

    Ref<Button> btnCollectReward, btnExitAuctionHouse;
    Ref<SceneObject> winner, imgSoftCurrency, imgHardCurrency, celebration;
    Ref<TokenVisualInstance> winnerTokenVisualInstance;
    Ref<LocalizedText> txtWinnerBidAmount;
    // Played on collecting and reset at the next showing, so one instance can serve repeated
    // auctions.
    Ref<Director> flyingCardTimeline;
    std::string locStringWin = "AUCTIONHOUSE_RESULT_WON", locStringLose = "AUCTIONHOUSE_RESULT_LOSS";
    std::string locStringLoseUpgrade = "AUCTIONHOUSE_RESULT_LOSS_UPGRADE";  // the lot stays the player's
    std::string locStringWinShortOfCoins = "AUCTIONHOUSE_RESULT_WON_SHORT";
    std::string collectYourCard, auctionLost, playerWon;
};

}  // namespace Velmora
